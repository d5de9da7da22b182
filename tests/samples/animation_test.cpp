/*
 * Starts the animation sample as a whole scene, waits for the run to begin, lets it cover some
 * road, then kills the runner and waits for the game to pause.
 */
#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/service_locator.h"
#include "game/coins/coin_pickup.h"
#include "game/run/flow/play_mode_animation_tool_game_lifetime.h"

namespace Vantor {
namespace {

TEST(AnimationSample, RunsOnARoadWithCoinsUntilTheRunnerDies) {
  TestGame game({.FirstScene = "samples/animation"});
  const auto& run = *scenes->FindAny<PlayModeAnimationToolGameLifetime>();
  // The limit of 600 frames makes a run that never starts fail at the assertion below instead of
  // looping forever.
  for (int frame = 0; frame < 600 && !run.IsRunning(); ++frame) game.Frames(1);
  ASSERT_TRUE(run.IsRunning());
  EXPECT_FALSE(scenes->FindAll<CoinPickup>().empty());
  game.Run(1);
  EXPECT_GE(run.GetCurrentRunMeters(), 5);
  constexpr int LostCard = 110;
  run.ActivePawn()->ActivatePowerWithID(LostCard);  // recycles cards, of which this run has none

  run.ActivePawn()->TakeDamage(Damage(1'000));
  const auto& time = Services().TimeScaleManager();
  for (int frame = 0; frame < 600 && !time.IsPaused(); ++frame) game.Frames(1);
  EXPECT_TRUE(time.IsPaused());
  EXPECT_FALSE(run.IsRunning());
}

}  // namespace
}  // namespace Vantor
