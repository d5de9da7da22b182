#include <gtest/gtest.h>

#include "framework/events/game_event_system.h"
#include "track/building/built_road.h"
#include "track/player/road_player.h"

namespace Vantor::Enemies {
namespace {

struct Outcome {
  std::vector<std::string> Met;  // kinds of guards, in their order
  std::vector<std::string> Hits;  // what hurt the player, with what he had seen and planned
};

Outcome PlayCarefully(int seed, float metres) {
  BuiltRoad road(seed, BuiltRoad::AsInTheGame, false, true);
  RoadPlayer player(road.World.runner());
  RunnerPawn& runner = road.World.runner();
  runner.PawnHealth().AddMaxHealth(100);
  runner.PawnHealth().FullHeal();
  Outcome outcome;
  runner.PawnHealth().DamageApplied.Add([&](const Damage& damage) {
    outcome.Hits.push_back(
        Format("{0} after {1} m, having seen\n{2}\n", damage.DamageSource(), runner.TotalDistanceRan(), player.Thought()));
  });
  Ref<EnemyBody> latest;
  while (runner.TotalDistanceRan() < metres && !runner.Health().IsDead()) {
    player.Think();
    road.Frame();
    GameEventSystem::Inst().EndFrame();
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

TEST(GuardedRoad, BringsTheSameGuardsForASeed) { EXPECT_EQ(PlayCarefully(4, 700).Met, PlayCarefully(4, 700).Met); }

}  // namespace
}  // namespace Vantor::Enemies
