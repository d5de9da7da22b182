#include <gtest/gtest.h>

#include "framework/events/game_event_system.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "track/building/built_road.h"
#include "track/player/road_player.h"

namespace Vantor::Enemies {
namespace {

struct Outcome {
  std::vector<std::string> Met;  // kinds of guards, in the order of meeting them
  std::vector<std::string> Hits;  // what hurt the player, with the road that he saw and his plan
  std::map<std::string, int> RunOn, HurtOn;  // how often the player ran on each stretch, and was hurt there
};

Outcome PlayCarefully(int seed, float metres, float unsteady = 0) {
  BuiltRoad road(seed, BuiltRoad::AsInTheGame, false, true);
  RoadPlayer player(road.World.runner());
  player.Unsteady = unsteady;
  RunnerPawn& runner = road.World.runner();
  runner.PawnHealth().AddMaxHealth(100);
  runner.PawnHealth().FullHeal();
  Outcome outcome;
  const auto here = [&] { return road.Follower().CurrentTrackSegment(); };
  runner.PawnHealth().DamageApplied.Add([&](const Damage& damage) {
    ++outcome.HurtOn[here()->Blueprint->Template->Name()];
    outcome.Hits.push_back(Format("{0} after {1} m, having seen\n{2}\n", damage.DamageSource(),
                                  runner.TotalDistanceRan(), player.Thought()));
  });
  Ref<EnemyBody> latest;
  Ref<TrackSegment> stretch;
  while (runner.TotalDistanceRan() < metres && !runner.Health().IsDead()) {
    player.Think();
    road.Frame();
    GameEventSystem::Inst().EndFrame();
    if (std::exchange(stretch, here()) != here()) ++outcome.RunOn[stretch->Blueprint->Template->Name()];
    const auto& guards = road.Guards->ListAllEnemies();
    if (!guards.empty() && std::exchange(latest, guards.back()) != guards.back()) {
      outcome.Met.push_back(latest->Config().Name());
    }
  }
  return outcome;
}

TEST(GuardedRoad, IsFairToACarefulPlayer) {
  for (const int seed : {1, 2, 3}) {
    const Outcome run = PlayCarefully(seed, 1500);
    EXPECT_GE(run.Met.size(), 8u) << seed;
    EXPECT_LE(run.Hits.size(), 1u) << seed << testing::PrintToString(run.Hits);
  }
}

// Lists the stretches on which players are hurt whose swipes come too early or too late. Takes two minutes:
// --gtest_also_run_disabled_tests --gtest_filter='*TellsWhereItHurts'
TEST(GuardedRoad, DISABLED_TellsWhereItHurts) {
  std::map<std::string, int> runOn, hurtOn;
  for (int seed = 1; seed <= 30; ++seed) {
    const Outcome run = PlayCarefully(seed, 6000, 0.1f);
    for (const auto& [stretch, times] : run.RunOn) runOn[stretch] += times;
    for (const auto& [stretch, times] : run.HurtOn) hurtOn[stretch] += times;
  }
  for (const auto& [stretch, times] : hurtOn) {
    std::printf("%s: hurt %d times in %d\n", stretch.c_str(), times, runOn[stretch]);
    EXPECT_LE(times, 2 + runOn[stretch] / 20) << stretch;
  }
}

TEST(GuardedRoad, BringsTheSameGuardsForASeed) { EXPECT_EQ(PlayCarefully(4, 700).Met, PlayCarefully(4, 700).Met); }

}  // namespace
}  // namespace Vantor::Enemies
