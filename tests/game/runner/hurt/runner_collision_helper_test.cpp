/*
 * Covers two rules about collisions on the road: how far ice carries a runner who changes lanes,
 * and when a blocker that was nearly cleared is forgiven. The ice tests build a road of three
 * lanes and swipe or count lanes on it. The near miss test asks the helper directly, with a hit
 * made by hand.
 */
#include "game/runner/hurt/runner_collision_helper.h"

#include <gtest/gtest.h>

#include "game/runner/hurt/ice_slip_mechanic_helper.h"
#include "game/track/lanes/track_lane_follower_2.h"
#include "runner/runner_world.h"
#include "track/lanes/drawn_road.h"

namespace Vantor {
namespace {

// Three straight lanes, some of them icy, and a runner on the left one.
struct IcyRoad {
  explicit IcyRoad(const std::vector<float>& icedLanes) {
    road.Lay(StraightLanes(200));
    for (const float x : icedLanes) {
      // The ice reaches from z 0 to z 100, so the runner, who starts at z 1, is on it from the
      // beginning.
      BoxCollider& ice = world.PutBox({x, 0.25f, 50}, {2.8f, 0.5f, 100}, Layer::Obstacle, true);
      ice.Owner().SetName("Ice");
      ice.Owner().Add<Obstacle>().SetUp({.IsVolumetric = true}, nullptr);
    }
    world.runner().SetTrackLaneFollower(std::make_shared<TrackLaneFollower2>(road.Lanes, Vec3(-3, 0, 1)));
    world.Frames(2);
  }
  RunnerWorld world;
  DrawnRoad road;
};

TEST(IcyLanes, CarryTheRunnerOnAsFarAsTheIceGoes) {
  const struct {
    std::vector<float> Iced;
    float EndsAt;  // lane after one swipe
  } cases[] = {{{}, 0}, {{-3}, 0}, {{-3, 0}, 0}, {{-3, 0, 3}, 3}, {{0, 3}, 0}};
  // Slipping needs ice under the lane that is left, and goes on to the last lane of unbroken ice.
  // From -3 with all three iced the runner ends at 3; with ice on 0 and 3 alone the swipe ends at
  // 0 as usual.
  for (const auto& c : cases) {
    IcyRoad icy(c.Iced);
    icy.world.Do(StandardRunnerAction::ChangeLaneRight);
    icy.world.Step(Seconds{1});
    EXPECT_NEAR(icy.world.RunnerOnRoad().x, c.EndsAt, 0.1f) << c.Iced.size();
  }
}

TEST(IcyLanes, EndAtAStep) {
  IcyRoad icy({-3, 0, 3});
  // This box stands 0.2 high on the right lane, so that lane no longer counts although it is iced,
  // and the middle one is left.
  icy.world.PutBox({3, 0.1f, 50}, {3, 0.2f, 100});
  EXPECT_EQ(IceSlipMechanicHelper::GetNumAdjacentIcedLanes(icy.world.motor(), LaneChangeDirection::Right, false), 1);
}

TEST(NearMisses, AreForgivenInTheAirAlone) {
  RunnerWorld world;
  const Hit hit{.Collider = &world.PutBox({0, 0.35f, 50}, {3, 0.7f, 1})};
  const auto forgiven = [&](float height) {
    return RunnerCollisionHelper::IsNearMissForLaneBlocker(world.runner(), height, hit);
  };
  EXPECT_FALSE(forgiven(1));
  for (const auto& [move, frames] : {std::pair(StandardRunnerAction::Jump, 15), {StandardRunnerAction::FastFall, 2}}) {
    world.Do(move);
    world.Frames(frames);
    // How far the runner is below the top of the box, which is at 0.35 + 0.35 = 0.7. At a height
    // of 0.5 that is 0.2, so an allowance of 0.21 forgives and 0.19 does not.
    const float missing = 0.7f - world.runner().Position().y;
    EXPECT_TRUE(forgiven(missing + 0.01f));
    EXPECT_FALSE(forgiven(missing - 0.01f));
  }
}

}  // namespace
}  // namespace Vantor
