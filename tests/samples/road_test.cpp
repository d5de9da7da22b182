#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "engine/merging/merged_parts.h"
#include "engine/rendering/camera.h"
#include "engine/scenes/scenes.h"

namespace engine {

TEST(RoadSample, HasGroundUnderTheCameraHoweverFarItFlies) {
  TestGame game({.FirstScene = "samples/road"});
  game.Run(20);
  const Vec3 camera = Camera::Main()->Owner().Position();
  ASSERT_GT(Length(camera), 300);
  int seen = 0;
  for (MergedParts* const stretch : scenes->FindAll<MergedParts>()) {
    if (Distance(stretch->Owner().Position(), camera) > 80) continue;
    ++seen;
    EXPECT_TRUE(stretch->Done()) << stretch->Owner().Name();
  }
  EXPECT_GT(seen, 0);
}

}  // namespace engine
