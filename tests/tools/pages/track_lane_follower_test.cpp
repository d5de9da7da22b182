/*
 * Moves a follower along small hand-made roads and checks where it stands, which way it faces and
 * when it may change lanes. Lanes lie 3 apart, and the follower keeps to the middle of its lane.
 * Requests that can't be met throw, so callers ask first.
 */
#include "tools/pages/track_lane_follower.h"

#include <gtest/gtest.h>

#include "engine/errors/errors.h"
#include "track/lanes/drawn_road.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using enum LaneChangeDirection;

TEST(OlderFollower, StaysOnItsLaneUntilItIsToldToChange) {
  Track::Spline::TrackLanes lanes(StraightLanes(48));
  TrackLaneFollower follower(lanes, {0.4f, 0, 10});
  // Starting at 10, it can travel 38 before the end at 48. The 0.4 to the side is dropped, since
  // it takes the nearest lane's middle.
  EXPECT_EQ(follower.TravelForward(38), Vec3(0, 0, 48));  // stops at the lane's end
  EXPECT_THROW(follower.TravelForward(0.01f), InvalidArgument);
  EXPECT_THROW(follower.TravelForward(-1), InvalidArgument);
  follower.MoveToStart();
  EXPECT_TRUE(follower.CanChangeLane(Left, 3));
  EXPECT_FALSE(follower.CanChangeLane(Left, 49));  // the lane ends before that
  EXPECT_TRUE(Approximately(follower.GetPositionInLaneOffsetFromCurrentPosition(Right, 5), {3, 0, 5}));
  EXPECT_EQ(follower.ChangeLanes(Left), Vec3(-3, 0, 0));
  EXPECT_FALSE(follower.CanChangeLane(Left, 0));
  EXPECT_THROW(follower.ChangeLanes(Left), InvalidArgument);
  EXPECT_EQ(follower.GetNearestCenterLaneWorldPosition(false), Vec3(0, 0, 0));
  EXPECT_EQ(follower.GetNearestCenterLaneWorldPosition(true), Vec3(-3, 0, 0));
}

TEST(OlderFollower, SeesALaneThatOpensAndGoesBackToItByForce) {
  Track::Spline::TrackLanes lanes(WideningLanes());  // one lane, which becomes three after 8 m
  TrackLaneFollower follower(lanes, {0, 0, 4});
  EXPECT_FALSE(follower.CanChangeLane(Right, 0));
  EXPECT_FALSE(follower.CanChangeToExpandingLane(Right, 3));
  // From 4, a look 3 ahead reaches 7, before the road widens at 8; a look 5 ahead reaches 9, where
  // the lane exists.
  EXPECT_TRUE(follower.CanChangeToExpandingLane(Right, 5));
  follower.TravelForward(6);
  EXPECT_TRUE(follower.CanChangeLane(Right, 3));
  EXPECT_EQ(follower.ChangeLanes(ForceRight), Vec3(3, 0, 10));
}

TEST(OlderFollower, FollowsCurves) {
  Track::Spline::TrackLanes lanes(ForkLanes());
  TrackLaneFollower follower(lanes, {3, 0, 0});
  EXPECT_GT(follower.Tangent().z, 0.9f);
  follower.MoveToEnd();
  // A quarter turn, 9 ahead and 9 to the side, so the direction changes from z to x.
  EXPECT_EQ(follower.Position(), Vec3(12, 0, 9));
  EXPECT_GT(follower.Tangent().x, 0.9f);
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
