#include "road_player.h"

#include <gtest/gtest.h>

#include "game/track/track_blueprint_instance.h"
#include "track/building/built_road.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

// What hurt a careful player, and where.
std::string RunCarefully(int seed, float metres) {
  BuiltRoad road(seed, BuiltRoad::AsInTheGame);
  RoadPlayer player(road.World.runner());
  const RunnerPawn& runner = road.World.runner();
  std::string scratches;
  runner.PawnHealth().DamageApplied.Add([&](const Damage& damage) {
    const Ref<TrackSegment> here = road.Follower().CurrentTrackSegment();
    const Vec3 feet = here->Owner().LocalPoint(runner.Position());
    scratches +=
        Format("{0} in {1}, at ({2} {3} {4}) after {5} m, having seen\n{6}\n", damage.DamageSource(),
               here->Blueprint->Template->Name(), feet.x, feet.y, feet.z, runner.TotalDistanceRan(), player.Thought());
  });
  while (runner.TotalDistanceRan() < metres && !runner.Health().IsDead()) {
    const float before = runner.TotalDistanceRan();
    player.Think();
    road.Frame();
    if (runner.TotalDistanceRan() <= before) return scratches + Format("Stuck after {0} m", before);
  }
  return scratches;
}

TEST(RoadPlayer, RunsWithoutAScratch) {
  for (const int seed : {1, 2}) EXPECT_EQ(RunCarefully(seed, 3000), "") << "seed " << seed;
}

// Takes minutes: --gtest_also_run_disabled_tests --gtest_filter='*WholeRuns*'
TEST(RoadPlayer, DISABLED_RunsTwentyWholeRunsWithoutAScratch) {
  for (int seed = 1; seed <= 20; ++seed) EXPECT_EQ(RunCarefully(seed, 5000), "") << "seed " << seed;
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
