/*
 * Runs a simulated player along generated roads, with one Think and then one Frame for each step,
 * and watches the runner in between. A careful player has to cover the distance unharmed: a
 * handler turns damage into text, and that text must stay empty. A careless one may be hurt and
 * revived, but has to go on moving, near the lane and outside walls. The last test uses written
 * key presses instead of the player and looks at the runner after counted frames.
 */
#include "road_player.h"

#include <gtest/gtest.h>

#include "game/runner/revive/i_revive_offer.h"
#include "game/runner/revive/clear_ground.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "track/building/built_road.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

// Lists what hurt a careful player, and where.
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
    // One frame without progress ends the run, and the returned text isn't empty, so the test
    // fails even if nothing did damage.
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

struct AlwaysRevived final : IReviveOffer {
  int ReviveFreeAmount() const override { return 99; }
  int ReviveWithAdAmount() const override { return 0; }
  bool ShouldShowRevivePopup(int, int) const override { return true; }
};

// A bad player may be hurt and put back on safe ground, but must never be stuck, lost or inside a wall.
void RunBadly(int seed, float mistakes, float metres) {
  BuiltRoad road(seed, BuiltRoad::AsInTheGame);
  RunnerPawn& runner = road.World.runner();
  Services().Register<IReviveOffer>(std::make_shared<AlwaysRevived>());
  int revivals = 0;
  // The runner is put on clear ground before it is unpaused and set to Move, so it doesn't run on
  // from the place where it died.
  runner.ShowRevivePopup.Add([&](const auto&) {
    ++revivals;
    runner.TeleportToPosition(FindClearGround(runner));
    runner.SaveMeSuccessful = true;
    runner.SetPaused(false);
    runner.Motor().SwitchMode(RunnerMotorMode::Move);
  });

  RoadPlayer player(runner, mistakes, seed);
  double movedAt = Time::Now();
  while (runner.TotalDistanceRan() < metres) {
    const float before = runner.TotalDistanceRan();
    player.Think();
    road.Frame();
    if (runner.TotalDistanceRan() > before) movedAt = Time::Now();
    const auto where = [&] {
      return Format(": seed {0}, {1} in {2} after {3} m", seed, runner.CurrentState()->DisplayName(),
                    runner.GetCurrentTrackSegment()->Blueprint->Template->Name(), before);
    };
    ASSERT_LT(Time::Now() - movedAt, 6) << "stuck" << where();
    // The check for being stuck comes before this, so a dead runner that isn't revived still
    // fails. The checks of its place wait until it lives again.
    if (runner.Health().IsDead()) continue;
    const Vec3 lane = road.Follower().Position(), feet = runner.Position();
    ASSERT_LT(Distance(Vec3(feet.x, 0, feet.z), Vec3(lane.x, 0, lane.z)), 3.5f) << "lost" << where();
    ColliderRef wall[1];
    // With a radius of 0.2 around these two points the capsule reaches from 0.3 to 0.9 above the
    // feet, so level ground underfoot doesn't touch it.
    const Vec3 knees = feet + Up * 0.5f, hips = feet + Up * 0.7f;
    ASSERT_TRUE(OverlapCapsule(hips, knees, 0.2f, wall, LayerMasks::Ground, Triggers::Ignore).empty())
        << "inside " << wall[0]->Owner().Name() << where();
  }
  EXPECT_GT(revivals, 0);
}

TEST(RoadPlayer, PlayingBadlyGoesOnFromSafeGround) {
  for (const int seed : {1, 2}) RunBadly(seed, 0.5f, 1500);
}

TEST(RoadPlayer, DISABLED_PlaysTwentyWholeRunsBadly) {
  // Mistakes grow from 0.24 for seed 1 to 1 for seed 20.
  for (int seed = 1; seed <= 20; ++seed) RunBadly(seed, 0.2f + 0.04f * static_cast<float>(seed), 3000);
}

TEST(RoadPlayer, MaySteerWithKeys) {
  BuiltRoad road;
  RunnerPawn& runner = road.World.runner();
  road.World.Play("0.1 key a\n0.6 key d\n0.9 key rightArrow\n1.4 key space\n2.5 key s");
  // Calls go on from each other, so the checks fall after 30, 78, 102 and 157 frames. One key to
  // the left gives -3, and two to the right lead from there to 3.
  const auto after = [&](int frames) {
    while (frames-- > 0) road.Frame();
    return runner.Position() - road.Road->Layout().Root()->Position;
  };
  EXPECT_NEAR(after(30).x, -3, 0.01f);
  EXPECT_NEAR(after(48).x, 3, 0.01f);
  EXPECT_GT(after(24).y, 2);
  after(55);
  EXPECT_TRUE(runner.IsSliding());
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
