/*
 * Plays one script of cheat keys twice, before and after the cheats are set up, and checks hearts
 * and time scale.
 */
#include "game/runner/input/runner_cheats.h"

#include <gtest/gtest.h>

#include "framework/effects/time_scale_manager.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "runner/runner_world.h"

namespace Vantor {

TEST(RunnerCheats, MakeTheRunnerStumbleAndFallAndTimeRunFaster) {
  Ostrel::Nembra::RunnerMode::RunnerWorld world;
  auto& time = world.game.Add<TimeScaleManager>("Time");
  Services().Register<ITimeScaleManager>(&time);
  // The first z costs one heart and equals doubles the time scale. The second z comes at 2.2,
  // while shift is held from 2 to 2.5, and takes the remaining two.
  constexpr auto keys = "0.1 key z\n0.3 key equals\n2 key leftShift for 0.5\n2.2 key z";
  const auto hearts = [&] { return world.runner().PawnHealth().HitPointsRemaining(); };
  world.Play(keys);
  world.Step(Seconds{1});
  EXPECT_EQ(hearts(), 3) << "nobody has switched them on";

  PartOf<RunnerCheats>(world.runner().Owner()).Initialize(world.runner());
  world.Play(keys);
  world.Step(Seconds{1});
  EXPECT_EQ(hearts(), 2);
  EXPECT_EQ(time.GetDebugTimeScale(), 2);
  world.Step(Seconds{3});
  EXPECT_EQ(hearts(), 0);
}

}  // namespace Vantor
