#include <gtest/gtest.h>

#include "engine/input/input.h"
#include "engine/loop/test_game.h"
#include "game/run/flow/runner_game_lifetime.h"
#include "track/player/road_player.h"

namespace Vantor {
namespace {

TEST(Causeway, BeginsARunAtOnceAndIsPlayedByTouches) {
  TestGame game({.FirstScene = "samples/causeway"});
  input->SetScreen({540, 960}, 160);
  const auto run = [] { return RunnerGameLifetime::Active(); };
  for (int frame = 0; frame < 600 && !(run() && run()->IsRunning()); ++frame) game.Frames(1);
  ASSERT_TRUE(run() && run()->IsRunning());
  run()->ActivePawn()->PawnHealth().AddMaxHealth(2);
  run()->ActivePawn()->PawnHealth().FullHeal();
  RoadPlayer player(*run()->ActivePawn());
  for (; run()->IsRunning() && run()->GetCurrentRunMeters() < 400; game.Frames(1)) player.Think();
  EXPECT_GE(run()->GetCurrentRunMeters(), 400);
}

}  // namespace
}  // namespace Vantor
