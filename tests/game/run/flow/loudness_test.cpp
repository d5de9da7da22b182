/*
 * Lets a simulated player play whole runs, feeds the mixed sound of each frame to a meter, and
 * prints and checks the loudness and true peak of each run.
 */
#include "audio/loudness_meter.h"
#include "engine/audio/sound.h"
#include "from_environment.h"
#include "run/player/run_player.h"

// scripts/loudness RUNS SEED measures what a player hears over whole runs.
namespace Vantor {
namespace {

struct LoudnessOfRuns : WholeRun {};

// GoogleTest skips a test with this prefix unless disabled tests are asked for.
TEST_F(LoudnessOfRuns, DISABLED_HasTheUsualLevelAndNoPeakThatCrackles) {
  const int first = FromEnvironment("SEED", 1);
  for (int run = 0, runs = FromEnvironment("RUNS", 3); run < runs; ++run) {
    // With SEED 5 and RUNS 3 the seeds are 5, 6 and 7, for the track and the player alike.
    BlackBoard::ExplorationRunnerDebugArguments->OverrideTrackSystemSeed = first + run;
    ASSERT_TRUE(HubComes());
    RunPlayer::LeaveForRun(*this);
    ASSERT_TRUE(RunComes());
    // A new meter for each run, so that no run evens out another.
    engine::LoudnessMeter meter(engine::Sound::MixedRate);
    {
      RunPlayer player(RunPlayer::Plays, first + run);
      while (!View<UI::EndGameView>()) {
        if (IRunnerGameLifetime::ActiveInstance()) player.Think();
        Game.Step(1 / 60.0);
        meter.Add(engine::sound->Mixed());
      }
    }
    std::printf("%d m: %.1f LUFS, true peak %.1f dB\n", IRunnerGameLifetime::CurrentRunMeters(), meter.Loudness(),
                meter.TruePeak());
    std::fflush(stdout);
    EXPECT_NEAR(meter.Loudness(), -18, 1.5);
    EXPECT_LT(meter.TruePeak(), -1);
    ASSERT_TRUE(ResultComes());
    Press(*View<UI::EndGameView>(), "MenuButton");
    ASSERT_TRUE(Comes([] { return View<UI::EndGameView>() == nullptr; }));
  }
}

}  // namespace
}  // namespace Vantor
