#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "samples/causeway/causeway_run.h"
#include "track/player/road_player.h"

namespace Vantor {
namespace {

TEST(Causeway, IsPlayedByTouchesAndBeginsAnewAfterTheLastHeart) {
  TestGame game({.FirstScene = "samples/causeway"});
  input->SetScreen({540, 960}, 160);
  const CausewayRun& run = *scenes->FindAny<CausewayRun>();
  const auto waitForRunner = [&] {
    for (int frame = 0; frame < 600 && !run.IsRunning(); ++frame) game.Frames(1);
    ASSERT_TRUE(run.IsRunning());
  };
  waitForRunner();
  RoadPlayer player(*run.Runner());
  for (; run.IsRunning() && run.GetCurrentRunMeters() < 400; game.Frames(1)) player.Think();
  EXPECT_GE(run.GetCurrentRunMeters(), 400);
  EXPECT_EQ(run.Runner()->Health().HitPointsRemaining(), 3);

  for (int frame = 0; frame < 60 * 60 && run.IsRunning(); ++frame) game.Frames(1);  // nobody plays any more
  EXPECT_EQ(run.Runner()->TotalTimesRevived(), 1);
  EXPECT_FALSE(run.IsRunning());
  game.Run(4);
  waitForRunner();
  EXPECT_LT(run.GetCurrentRunMeters(), 100);
  EXPECT_EQ(run.Runner()->Health().HitPointsRemaining(), 3);
}

}  // namespace
}  // namespace Vantor
