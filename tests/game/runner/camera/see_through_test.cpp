/*
 * Sends a runner under hanging obstacles and checks how much of them stays visible, frame by
 * frame. Two copies of one wide part must fade alike, while a narrow one beside them stays whole.
 */
#include "game/runner/camera/see_through.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/data/assets.h"
#include "game/track/obstacles/obstacle.h"
#include "runner/camera/film.h"

namespace Vantor {
namespace {

struct SeeingThrough : testing::Test {
  // Hangs over one lane, higher than the runner.
  MeshRenderer& Hang(const char* part, float aside) {
    SceneObject& object = World.PutBox({aside, 3, 30}, {2.4f, 1, 0.5f}, Layer::Obstacle, true).Owner();
    object.Add<Obstacle>().SetUp({}, assets->Find<PartTemplate>(std::string("track/parts/") + part));
    return object.Add<MeshRenderer>();
  }

  RunnerWorld World;
  Film Film_{World};
};

TEST_F(SeeingThrough, OneOverSeveralLanesFadesEvenlyOnceTheRunnerHasPassed) {
  const MeshRenderer &above = Hang("long_curtain_2", 0), &aside = Hang("long_curtain_2", 3),
                     &other = Hang("curtain", -3);
  float least = 1;
  while (World.RunnerOnRoad().z < 45) {
    World.Frames(1);
    // The curtains hang at z 30, so neither may fade while the runner is still short of them.
    if (World.RunnerOnRoad().z < 30) ASSERT_EQ(above.VisibleShare(), 1);
    ASSERT_EQ(aside.VisibleShare(), above.VisibleShare());
    ASSERT_EQ(other.VisibleShare(), 1);
    least = std::min(least, aside.VisibleShare());
  }
  // Kept as a minimum, so the share may rise again before z 45.
  EXPECT_EQ(least, 0);
}

}  // namespace
}  // namespace Vantor
