/*
 * Checks how pause requests, the game's scale and the debug factor combine into the engine's time
 * scale, and that the frame rate meter is exact at steady rates. Pauses are counted, so time runs
 * again after as many unpauses as there were requests.
 */
#include "framework/effects/time_scale_manager.h"

#include <gmock/gmock.h>

#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "framework/debug/smooth_fps_calculator.h"
#include "said.h"

using namespace Ostrel::Nembra::GameCore;
using engine::Time;

TEST(TimeScaleManager, StaysPausedUntilEverybodyHasUnpaused) {
  engine::TestGame game;
  const float step = Time::PhysicsStep();
  auto& time = game.Add<TimeScaleManager>();
  time.RequestPause();
  time.RequestPause();
  // Set during the pause, this is remembered and takes effect at the last unpause.
  time.SetTimeScale(0.5f);
  time.RequestUnpause();
  EXPECT_TRUE(time.IsPaused());
  EXPECT_EQ(Time::Scale(), 0);
  time.RequestUnpause();
  EXPECT_EQ(Time::Scale(), 0.5f);
  EXPECT_EQ(Time::PhysicsStep(), step / 2);

  const auto log = LogWatch::Start();
  time.RequestUnpause();
  EXPECT_THAT(log->Last(), testing::HasSubstr("Game is not paused"));
  EXPECT_EQ(Time::Scale(), 0.5f);
  // Detaches the log handler, so later tests do not write to this watcher.
  engine::SetLogHandler(nullptr);
}

TEST(TimeScaleManager, MultipliesWithTheDevelopersFactor) {
  engine::TestGame game;
  auto& time = game.Add<TimeScaleManager>();
  time.SetDebugTimeScale(2);
  time.SetTimeScale(0.5f);
  EXPECT_EQ(Time::Scale(), 1);
  for (const float factor : {3.f, 1.f, -1.f}) {
    time.RequestPause();
    time.SetDebugTimeScale(factor);
    EXPECT_EQ(Time::Scale(), 0);
    time.RequestUnpause();
    // A factor of 3 gives 1.5, and -1 gives -0.5, which is held at 0.
    EXPECT_EQ(Time::Scale(), std::max(factor * 0.5f, 0.f));
  }
}

TEST(SmoothFpsCalculator, ReadsASteadyRateAsItIs) {
  engine::TestGame game;
  for (const float rate : {60.f, 10.f, 144.f}) {
    SmoothFpsCalculator meter(4);
    // Two simulated seconds, such as 120 frames at 60. The meter reads 0 until it has a value.
    for (int i = 0; i < rate * 2; ++i) {
      game.Step(1 / rate);
      meter.UpdateFrame(true);
      if (meter.SmoothFps() > 0) EXPECT_NEAR(meter.SmoothFps(), rate, 0.01f);
    }
    EXPECT_GT(meter.SmoothFps(), 0);
  }
}
