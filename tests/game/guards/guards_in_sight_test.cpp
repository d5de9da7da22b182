/*
 * Plays whole runs on generated roads and checks that guards are met fairly. Meet drives the road,
 * the player and the Lookout together, frame by frame, until the distance is run or the runner is
 * dead, and hands back the Lookout with what it recorded. ExpectFairness then judges each meeting,
 * and the disabled test also prints the figures.
 */
#include <gtest/gtest.h>

#include "framework/events/game_event_system.h"
#include "from_environment.h"
#include "guards/lookout.h"
#include "runner/camera/film.h"
#include "track/player/road_player.h"

namespace Vantor::Enemies {
namespace {

Lookout Meet(int seed, int danger, float metres) {
  BuiltRoad road(seed, BuiltRoad::AsInTheGame, false, true);
  RunnerPawn& runner = road.World.runner();
  // The spare health lets the run go on after hits; with the usual hearts the loop below could end
  // early and record too few meetings.
  runner.PawnHealth().AddMaxHealth(1000);
  runner.PawnHealth().FullHeal();
  RoadPlayer player(runner);
  const Film film(road.World);
  Lookout lookout(road);
  while (runner.TotalDistanceRan() < metres && !runner.Health().IsDead()) {
    // Set again before each frame, so that the level stays as asked for even if the run itself
    // changes it.
    road.Guards->SetDangerLevel(danger);
    player.Think();
    road.Frame();
    GameEventSystem::Inst().EndFrame();
    lookout.Look();
  }
  return lookout;
}

void ExpectFairness(const Lookout::Meeting& met) {
  if (met.Kind == "thief") return;  // thieves do not hurt
  EXPECT_GE(met.InSight, 1.5f) << met.Story;
  EXPECT_GE(met.Warned, 0.5f) << met.Story;
}

TEST(GuardsInSight, AreSeenInTimeAndShowThatTheyAttack) {
  const Lookout seen = Meet(2, 4, 2500);
  EXPECT_GT(seen.Meetings.size(), 20u);
  // This is a division of whole numbers: 25 meetings allow 2 harmless guards.
  EXPECT_LE(seen.Harmless.size(), seen.Meetings.size() / 10) << testing::PrintToString(seen.Harmless);
  for (const auto& met : seen.Meetings) ExpectFairness(met);
}

// Lists how long guards are in sight, by danger and kind. Each of RUNS seeds takes seconds: DANGER=5 SEED=1 RUNS=20 …
// --gtest_also_run_disabled_tests --gtest_filter='*TellsHowLong'
TEST(GuardsInSight, DISABLED_TellsHowLong) {
  const int danger = FromEnvironment("DANGER", 3), first = FromEnvironment("SEED", 1);
  for (int seed = first; seed < first + FromEnvironment("RUNS", 1); ++seed) {
    const Lookout seen = Meet(seed, danger, static_cast<float>(FromEnvironment("METRES", 5000)));
    std::printf("HARMLESS %d\t%zu\n", danger, seen.Harmless.size());
    for (const auto& met : seen.Meetings) {
      std::printf("MET %d\t%s\t%.2f\t%.2f\t%s, seed %d\n", danger, met.Kind.c_str(), met.InSight, met.Warned,
                  met.Story.c_str(), seed);
      ExpectFairness(met);
    }
  }
}

}  // namespace
}  // namespace Vantor::Enemies
