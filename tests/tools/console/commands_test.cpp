/*
 * Types commands into the console, at home or in a whole run, and looks at what the game does. The
 * fixture adds the console to WholeRun; most tests bring up the hub, then the run if they need
 * one, and let frames pass before they look, since an effect may show a little later.
 */
#include <gmock/gmock.h>

#include "game/platform/developer.h"
#include "run/flow/whole_run.h"
#include "tools/console/commands/command_table.h"
#include "tools/console/debug_command_controller.h"
#include "tools/measuring/record_frame_statistics.h"

namespace Vantor::Tools {
namespace {

// A run with the console open to a developer.
struct ConsoleInARun : WholeRun {
  void SetUp() override {
    WholeRun::SetUp();
    MakeConsole();
  }
  void Type(std::string_view line) { EXPECT_TRUE(DebugCommandController::Instance()->ExecuteCommand(line)) << line; }
};

TEST_F(ConsoleInARun, LeadsToTheRoadThatIsNamedAndOnlyOnce) {
  ASSERT_TRUE(HubComes());
  Type("LoadTrackConfiguration MAP_SANDS");
  const auto runsOn = [](std::string_view road) {
    // Gives Comes a question that it can ask repeatedly. Between two runs there may be no active
    // one, so that is tested first.
    return [road] {
      const auto* const run = RunnerGameLifetime::Active();
      return run && run->IsRunning() && run->NembraConfigurationAsset()->Name() == road;
    };
  };
  ASSERT_TRUE(Comes(runsOn("map_sands"), 30));
  Game.Run(1);
  EXPECT_EQ(Time::Scale(), 1);
  Type("LoadTrackConfiguration map_cindergorge");  // changes the road in the middle of the run
  ASSERT_TRUE(Comes(runsOn("map_cindergorge"), 30));
  RunnerGameLifetime::ReturnToHub();
  // Waits until the old run is gone, or RunComes could be satisfied by it. The next run is on the
  // default road because the command counted once.
  ASSERT_TRUE(Comes([] { return RunnerGameLifetime::Active() == nullptr; }));
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  EXPECT_EQ(RunnerGameLifetime::Active()->NembraConfigurationAsset()->Name(), "default");
}

TEST_F(ConsoleInARun, KeepsTheRunnerSafeUntilSomebodyWantsHimDead) {
  ASSERT_TRUE(HubComes());
  Type("Invincibility Session_NoDamage");
  ASSERT_TRUE(RunComes());
  const int hearts = Runner().PawnHealth().HitPointsRemaining();
  Runner().PawnHealth().TakeDamage(Damage(1));
  EXPECT_EQ(Runner().PawnHealth().HitPointsRemaining(), hearts);
  Type("Invincibility Session_WithDamage");
  Game.Frames(2);
  Runner().PawnHealth().TakeDamage(Damage(99));
  // Even 99 points of damage leave one hit point: in this mode the runner is hurt but not killed.
  EXPECT_EQ(Runner().PawnHealth().HitPointsRemaining(), 1);
  Type("KillPawnAfterSeconds 0.5");
  EXPECT_TRUE(Comes([] { return Runner().PawnHealth().IsDead(); }, 2));
}

TEST_F(ConsoleInARun, ShowsTheFrameRateAlsoAtHome) {
  ASSERT_TRUE(HubComes());
  Type("FPSReadout On");
  Game.Run(1);
  const SceneObject& panel = *DebugCommandController::Instance()->Owner().Child("OneFrameText");
  EXPECT_TRUE(panel.ActiveInScene());
  EXPECT_THAT(PartOf<Label>(*panel.Child("Text")).Text(), testing::StartsWith("FPS: 60 Avg: "));
}

TEST_F(ConsoleInARun, AnswersAtAnySpeed) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Type("TimeScaleMultiplier 1e30");
  Game.Frames(2);
  // The factor is capped at 100. The tiny one below merely has to be lived through for two frames.
  EXPECT_EQ(Time::Scale(), 100);
  Type("TimeScaleMultiplier 1e-30");
  Game.Frames(2);
}

TEST_F(ConsoleInARun, CountsMetresByAnyScale) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Type("DistanceRanScale 1e38");
  Game.Run(1);
  // 1e38 is near the top of a float's range (about 3.4e38). A count that turned negative or NaN
  // would fail here.
  EXPECT_GT(IRunnerGameLifetime::CurrentRunMeters(), 0);
}

TEST_F(ConsoleInARun, LeavesPerksToThePlayerOnceAMeasurementIsCalledOff) {
  Type("RecordFrameStatistics 60");
  EXPECT_TRUE(IsAutomatedTesting());
  Type("RecordFrameStatistics 0");
  EXPECT_FALSE(IsAutomatedTesting());
}

TEST_F(ConsoleInARun, KeepsTheLastMeasurementUntilTheNextEnds) {
  const auto& command =
      dynamic_cast<CommandRecordFrameStatistics&>(*DebugCommandController::Instance()->Find("RecordFrameStatistics"));
  EXPECT_TRUE(command.LastMeasurement().empty());
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Type("RecordFrameStatistics 0.1 7");
  ASSERT_TRUE(Comes([&] { return !command.ShouldRecord(); }));
  Type("RecordFrameStatistics 0 8");
  // The 7 comes from the measurement that ended. The one with 8 was called off by its 0 seconds,
  // and so must not replace it.
  EXPECT_THAT(command.LastMeasurement(), testing::Contains(testing::Pair("USER_MIN_MEDIAN_FPS", "7")));
}

}  // namespace
}  // namespace Vantor::Tools
