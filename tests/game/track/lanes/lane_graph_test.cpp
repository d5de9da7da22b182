/*
 * Lays stretches of lanes, sets followers on the graph that comes of them, and checks places,
 * distances, lane changes, joins and removals. The fixture gives each test its own game and an
 * empty road. A follower is made from the road's lanes and a starting point, so a stretch has to
 * be laid before it. Expected values follow from the coordinates of the layouts, and where a fault
 * would only be logged, the test reads the log as well.
 */
#include <gtest/gtest.h>

#include <deque>

#include "engine/errors/errors.h"
#include "engine/loop/test_game.h"
#include "said.h"
#include "track/lanes/drawn_road.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using enum LaneChangeDirection;

// The game is declared before the road, so it is there first and goes last; laying a stretch needs
// its world.
class LaneGraph : public testing::Test {
 protected:
  TestGame game;
  DrawnRoad road;
};

constexpr float Step = 0.25f;  // 15 m/s at 60 frames a second

// Follows a lane, and checks that each step covers its full distance.
struct Runner {
  TrackLaneFollower2 follower;
  float ran = 0;

  void Run(float meters) {
    // Whole steps are taken, so a distance that is no multiple of 0.25 m is overrun by less than
    // one step. The sum stays exact, since 0.25 has no rounding error in a float.
    for (const float end = ran + meters; ran < end; ran += Step) {
      const Vec3 before = follower.Position();
      // The straight distance between two places is a little shorter than the way along a curve,
      // hence the tolerance of a tenth. A failed ASSERT leaves only this method, not the test that
      // called it.
      const float moved = Distance(before, follower.TravelForward(Step));
      ASSERT_GT(moved, Step * 0.9f) << "after " << ran << " m";
      ASSERT_LT(moved, Step * 1.1f) << "after " << ran << " m";
    }
  }
  // While no turn is known the distance counts as 1 m, which is more than a step, so he runs on.
  // He turns when the corner is at most 0.25 m away, and the change may then move him by less than
  // 0.275 m.
  void TurnLeft() {
    while (follower.GetDistanceToTurn(Left).value_or(1) > Step) Run(Step);
    ASSERT_TRUE(follower.CanTurnToLane(Left));
    const Vec3 before = follower.Position();
    ASSERT_LT(Distance(before, follower.ChangeLanes(Left)), Step * 1.1f);
  }
};

// A round of bend, straight, fork, widening and straight is about 160 m long, so the loop is
// passed seven times.
TEST_F(LaneGraph, ARunnerGetsThroughAKilometreOfBendsAndForks) {
  auto watch = LogWatch::Start();
  // The oldest stretch is at the front. One is left over from each round, and the next five are
  // laid behind it.
  std::deque<TrackSegment*> standing{&road.Lay(StraightLanes())};
  Runner runner{TrackLaneFollower2(road.Lanes, {0, 0, 2})};
  runner.Run(2);
  while (runner.ran < 1000) {
    for (const auto& lanes : {BendLeftLanes(), StraightLanes(), ForkLanes(), WideningLanes(), StraightLanes()}) {
      standing.push_back(&road.Lay(lanes));
      if (lanes.ConnectionRulePerLaneIndexCount() > 0) {  // the lane divides: take the left way
        // Only ForkLanes has connect rules. Lay has already moved the end on, so the end of the
        // left way is taken from the pose of the stretch itself, and the heading is turned a
        // quarter to the left.
        road.GoOnAt(standing.back()->Owner().WorldPoint({-12, 0, 9}), road.Heading * AngleAxis(-90, Up));
      }
    }
    // In the first round he stands at z = 4, so this brings him to z = 48, where the bend begins.
    runner.Run(44);
    ASSERT_TRUE(runner.follower.CanChangeLane(Right, 3));
    EXPECT_NEAR(Distance(runner.follower.Position(), runner.follower.ChangeLanes(Right)), 3, 0.001f);
    ASSERT_FALSE(runner.follower.CanChangeLane(Right, 3)) << "past the last one";
    runner.follower.ChangeLanes(Left);
    runner.Run(2);
    runner.TurnLeft();
    EXPECT_FALSE(runner.follower.GetDistanceToTurn(Left));
    // From the corner it is 6 m to the end of the bend, then come 48 m of straight and 24 m of
    // widening lanes; 15 m are allowed for the fork.
    runner.Run(6 + 48 + 15 + 24 + 1);  // the middle lane of the fork leads into the left way
    ASSERT_TRUE(runner.follower.CanChangeLane(Left, 3));
    while (standing.size() > 1) {
      // The graph has to let go of the segment while it still exists, so this comes before
      // Destroy.
      road.Lanes.RemoveSegment(*standing.front());
      Destroy(&standing.front()->Owner());
      standing.pop_front();
    }
    game.Frames(1);
  }
  EXPECT_EQ(watch->Last(), "");
  EXPECT_EQ(road.Lanes.TrackLane2Segments().size(), 1u);
}

// The same fork is laid at one place under three headings; back() picks the one laid last. Lengths
// and distances must not depend on the world's axes.
TEST_F(LaneGraph, StretchesMeasureTheSameWhicheverWayTheyLie) {
  for (const float heading : {0.0f, 90.0f, 180.0f}) {
    road.GoOnAt({100, 0, 1000}, AngleAxis(heading, Up));
    road.Lay(ForkLanes());
    // A quarter of the circle is 2 * pi * 9 / 4 = 14.14 m, which covers the three pieces of the
    // left lane and not just the first.
    const LineSegment2& start = road.Lanes.TrackLane2Segments().back()->Lanes()[0].FirstLineSegment();
    EXPECT_NEAR(start.GetBezierLength(), 14.1f, 0.1f) << heading;  // a quarter of a circle with a radius of 9 m
    const LineSegment2& middle = *start.NextLineSegment;
    const Vec3 centre = Vec3(100, 0, 1000) + AngleAxis(heading, Up) * Vec3(-12, 0, 0);
    // Half way along the middle piece is 45 degrees round the bend. A Bezier curve only comes
    // close to a circle, hence the 5 cm.
    EXPECT_NEAR(Distance(middle.GetPositionAtPercentile(0.5f), centre), 9, 0.05f) << heading;
  }
}

TEST_F(LaneGraph, EarlySwipesKnowHowFarTheCornerIs) {
  road.Lay(BendLeftLanes());
  TrackLaneFollower2 follower(road.Lanes, {0, 0, 5});
  // The corner of the middle lane is at z = 18, and 18 - 5 = 13.
  EXPECT_FLOAT_EQ(follower.GetDistanceToTurn(Left).value(), 13);
  EXPECT_FALSE(follower.GetDistanceToTurn(Right));
  EXPECT_FALSE(follower.CanTurnToLane(Left));
  // From z = 4 on the LeftId makes the crossing lane the left neighbour, so the parallel lane at x
  // = -3 is not offered.
  EXPECT_FALSE(follower.CanChangeLane(Left, 1));
  EXPECT_TRUE(follower.CanTurnToLane(ForceLeft)) << "who missed it is turned wherever he is";
  follower.TravelForward(14);
  EXPECT_FLOAT_EQ(follower.GetDistanceToTurn(Left).value(), -1) << "just behind it one still turns";
  EXPECT_TRUE(follower.CanTurnToLane(Left));
  // Now he is at z = 21, 3 m behind the corner, and the turn is gone.
  follower.TravelForward(2);
  EXPECT_FALSE(follower.GetDistanceToTurn(Left));
  EXPECT_FALSE(follower.CanTurnToLane(Left));
}

// The corners are at z = 15, 18 and 21. From z = 22 the last is nearest, and that lane runs from x
// = 3 to x = -6, so it takes him at any of the three places, even where the LeftId names another
// lane.
TEST_F(LaneGraph, TurnsARunnerWhoMissedTheCornerOntoTheLaneNearestToHim) {
  auto watch = LogWatch::Start();
  road.Lay(BendLeftLanes());
  for (const float x : {-3.0f, 0.0f, 3.0f}) {
    TrackLaneFollower2 follower(road.Lanes, {x, 0, 22});
    EXPECT_LT(Distance(follower.ChangeLanes(ForceLeft), {x, 0, 21}), 0.01f);
    EXPECT_LT(Distance(follower.Tangent(), {-1, 0, 0}), 0.01f);
  }
  EXPECT_EQ(watch->Last(), "");
}

// The outer lanes open at z = 8, which is 4 m ahead: looking 3 m ahead does not find them, looking
// 5 m ahead does. After 5 m more he is at z = 9, beside them.
TEST_F(LaneGraph, LanesThatOpenAheadCanBeAskedFor) {
  road.Lay(WideningLanes());
  TrackLaneFollower2 follower(road.Lanes, {0, 0, 4});
  EXPECT_FALSE(follower.CanChangeLane(Left, 2));
  EXPECT_FALSE(follower.CanChangeToExpandingLane(Left, 3));
  EXPECT_TRUE(follower.CanChangeToExpandingLane(Left, 5));
  follower.TravelForward(5);
  EXPECT_TRUE(follower.CanChangeLane(Left, 2));
  EXPECT_EQ(follower.GetLanesLeftToRight().size(), 3u);
  EXPECT_EQ(follower.GetCenterLane(), follower.Lane());
}

// The crossing lane is linked as left neighbour here, yet it must not count when the lanes are
// ordered from left to right.
TEST_F(LaneGraph, LanesRoundACornerAreNotBesideThisOne) {
  road.Lay(BendLeftLanes());
  const TrackLaneFollower2 follower(road.Lanes, {-3, 0, 10});
  EXPECT_EQ(follower.GetLeftmostNode(), follower.Lane());
  EXPECT_FLOAT_EQ(follower.GetCenterLane()->StartOfLane().x, 0);
}

// Three lanes end at z = 12 and only the middle one goes on, so at z = 18 nothing lies to the
// left. By force the ended lane at x = -3 is still found.
TEST_F(LaneGraph, ALaneThatHasEndedIsFoundByForce) {
  road.Lay(StraightLanes(12));
  road.Lay(FromJson<TrackLanes>(R"({"LaneSplines": [
      {"SplinePoints": [{"Position": [0, 0, 0]}, {"Position": [0, 0, 8]}, {"Position": [0, 2, 16]}]}]})"));
  const TrackLaneFollower2 follower(road.Lanes, {0, 0, 18});
  EXPECT_FALSE(follower.GetLane(Left));
  ASSERT_TRUE(follower.GetLane(ForceLeft));
  EXPECT_EQ(follower.GetLane(ForceLeft)->StartOfLane(), Vec3(-3, 0, 0));
  // The lane is flat from z = 12 to z = 20, so a point 2 m aside and 9 m up still measures as z =
  // 15.
  EXPECT_FLOAT_EQ(follower.FindPositionFromNextNode({2, 9, 15}).z, 15);
}

TEST_F(LaneGraph, ALaneTellsItsLengthAndEachPlaceOnIt) {
  road.Lay(WideningLanes());
  road.Lay(StraightLanes());
  const Lane2& lane = road.Lanes.TrackLane2Segments().front()->Lanes()[1];
  EXPECT_FLOAT_EQ(lane.GetLength(), 24);
  EXPECT_FLOAT_EQ(lane.GetLength(PathInterpolation::Bezier), 0);
  // The last piece runs from z = 8 to z = 24, so its middle is at 8 + 16 / 2 = 16.
  EXPECT_FLOAT_EQ(lane.LastLineSegment().GetDistanceDownLane(0.5f), 16);

  float along;
  const LineSegment2* found = lane.GetNodeAtDistance(30, along);
  ASSERT_TRUE(found) << "on the next stretch";
  EXPECT_FLOAT_EQ(found->GetPositionAtPercentile(along).z, 30);
  // Both stretches together are 24 + 48 = 72 m long, so there is no place at 73.
  EXPECT_FALSE(Lane2::GetNodeAtDistance(lane.FirstLineSegment(), 73, along));
  EXPECT_FALSE(Lane2::GetNodeAtDistance(lane.FirstLineSegment(), 5, along, PathInterpolation::Bezier));

  const struct {
    float Z, Nearest;
    bool IsBeside;
  } cases[] = {{-2, 0, false}, {10, 10, true}, {30, 24, false}};
  // Unlike GetNodeAtDistance, this search stays on the one lane: z = 30 is held at its end, 24,
  // and z = -2 at its start. The result is false where the point had to be held.
  for (const auto& [z, nearest, isBeside] : cases) {
    LineSegment2* segment;
    Vec3 point;
    EXPECT_EQ(lane.FindPositionNearest({4, 1, z}, segment, along, point), isBeside) << z;
    EXPECT_LT(Distance(point, {0, 0, nearest}), 0.001f) << z;
    EXPECT_LT(Distance(point, segment->GetPositionAtPercentile(along)), 0.001f) << z;
  }
}

TEST_F(LaneGraph, SegmentsCanBeSortedByTheirLanes) {
  road.Lay(StraightLanes());
  road.Lay(StraightLanes());
  road.Lay(ForkLanes());
  for (const float x : {-3.0f, 0.0f, 3.0f}) {
    const TrackLaneFollower2 follower(road.Lanes, {x, 0, 50});
    TrackLaneFollower2::NodesByLane lanes;
    // The second pass gets the lists already filled and must still end with two entries a lane,
    // not four.
    for (int time = 0; time < 2; ++time) {
      TrackLaneFollower2::CategorizeNodesByLaneOptimized(*follower.Lane(), lanes);
      for (int i = 0; i < TrackLaneFollower2::MAX_LANES; ++i) {
        ASSERT_EQ(lanes[i].size(), i < 3 ? 2u : 0u) << i;
        for (const LineSegment2* const segment : lanes[i]) {
          EXPECT_FLOAT_EQ(segment->StartOfLane().x, -3 + 3 * static_cast<float>(i));
        }
      }
    }
  }
}

// The points lie between lanes, a millimetre behind a joint, before the start and past the end.
// The last two are held at z = 0 and z = 96.
TEST_F(LaneGraph, EveryPointOfTheRoadHasItsClosestLane) {
  road.Lay(StraightLanes());
  road.Lay(StraightLanes());
  const struct {
    Vec3 Point, Closest;
  } cases[] = {{{0.4f, 1, 20}, {0, 0, 20}},
               {{2.9f, 0, 48.001f}, {3, 0, 48.001f}},
               {{1, 0, -5}, {0, 0, 0}},
               {{-9, 0, 99}, {-3, 0, 96}}};
  for (const auto& [point, closest] : cases) {
    float along;
    const LineSegment2* found = road.Lanes.FindLaneClosestTo(point, along);
    EXPECT_LT(Distance(found->GetPositionAtPercentile(along), closest), 0.001f) << closest.x << " " << closest.z;
  }
}

TEST_F(LaneGraph, StretchesJoinWithinATenthOfAMetreWhateverTheirHeight) {
  road.Lay(StraightLanes());
  // Takes the added stretch away again, so that each offset is tried against the same single
  // stretch.
  const auto isJoined = [&](Vec3 offset) {
    road.GoOnAt(Vec3(0, 0, 48) + offset, NoRotation);
    TrackSegment& added = road.Lay(StraightLanes());
    const bool joined = TrackLaneFollower2(road.Lanes, {0, 0, 10}).CanChangeToConnectedLane();
    road.Lanes.RemoveSegment(added);
    return joined;
  };
  EXPECT_TRUE(isJoined({0.09f, 2, 0}));
  EXPECT_FALSE(isJoined({0.11f, 0, 0}));
}

// After the first removal the chaser still finds his way onto the second stretch: 40 + 10 = 50.
// With that gone too he stops at 48, where his own lane ends, and the log says so. Asking for an
// offset does not move him, so both distances count from z = 40.
TEST_F(LaneGraph, KeepsTheGroundUnderAFollowerOnARemovedSegment) {
  auto watch = LogWatch::Start();
  TrackSegment& first = road.Lay(StraightLanes());
  TrackSegment& second = road.Lay(StraightLanes());
  TrackLaneFollower2 chaser(road.Lanes, {0, 0, 40});
  road.Lanes.RemoveSegment(first);
  EXPECT_FLOAT_EQ(chaser.GetPositionOffsetFromCurrentPosition(10).z, 50);
  road.Lanes.RemoveSegment(second);
  EXPECT_FALSE(chaser.CanChangeToConnectedLane());
  EXPECT_FLOAT_EQ(chaser.TravelForward(10).z, 48);
  EXPECT_NE(watch->Last().find("failed to find next line segment 10, ahead"), std::string::npos);
  EXPECT_THROW(chaser.TravelForward(-0.1f), InvalidArgument);
}

// Both new lanes start where the middle lane ends, so that end would have two ways on.
TEST_F(LaneGraph, ALaneEndThatLeadsTwoWaysIsNamed) {
  auto watch = LogWatch::Start();
  road.Lay(StraightLanes());
  road.Lay(FromJson<TrackLanes>(R"({"LaneSplines": [
    {"SplinePoints": [{"Position": [0, 0, 0]}, {"Position": [-3, 0, 9]}]},
    {"SplinePoints": [{"Position": [0, 0, 0]}, {"Position": [3, 0, 9]}]}]})"));
  EXPECT_EQ(watch->Last(),
            "[TrackLanes2] existingLaneEndsFusedToNewLanesStarts had the same item added more than once");
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
