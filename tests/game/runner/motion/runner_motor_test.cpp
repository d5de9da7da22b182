/*
 * Runs the runner's motor in small worlds and checks where it ends up: speed and jumps, obstacles
 * and lane changes, the shape of the road, and touches. Tests ask for actions with Do or
 * QueueJump, let frames pass and read the place in road coordinates, where x is the distance to
 * the side and z the distance along. The first group repeats at three frame rates, because the
 * results must not depend on the length of a frame. Most expected numbers follow from a pace of
 * about 10 metres a second at the start and lanes 3 metres apart.
 */
#include <gtest/gtest.h>

#include "allocations.h"
#include "game/runner_pawn_collidable.h"
#include "runner/runner_world.h"
#include "said.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using StandardRunnerAction::ChangeLaneLeft, StandardRunnerAction::ChangeLaneRight, StandardRunnerAction::FastFall,
    StandardRunnerAction::ForceChangeLaneRight, StandardRunnerAction::Jump;

// ---- running and jumping ----

class AtEveryFrameRate : public testing::TestWithParam<double> {
 protected:
  const float frame = 1 / static_cast<float>(GetParam());
  RunnerWorld world{{.FrameRate = GetParam()}};
};
INSTANTIATE_TEST_SUITE_P(RunnerMotor, AtEveryFrameRate, testing::Values(20, 60, 144));

TEST_P(AtEveryFrameRate, JumpsAreAsHighAndAsLong) {
  world.Step(Seconds{1});
  const float start = world.RunnerOnRoad().z;
  EXPECT_NEAR(start, 10, 0.1f);
  world.Do(Jump);
  float highest = 0, seconds = 0;
  // A frame runs before the ground is asked about, since the runner still stands on it when the
  // jump is requested.
  do {
    world.Frames(1);
    seconds += frame;
    highest = std::max(highest, world.RunnerOnRoad().y);
  } while (!world.motor().IsGrounded());
  EXPECT_NEAR(highest, 2.68f, 0.03f);
  // Landing is only noticed at the end of a frame, hence the tolerance of one frame.
  EXPECT_NEAR(seconds, 0.74f, frame);
  EXPECT_NEAR(world.RunnerOnRoad().z, start + seconds * world.motor().ForwardSpeed(), 0.01f);
}

TEST_P(AtEveryFrameRate, ALaneChangeAnswersAtOnceAndIsEven) {
  world.Step(Seconds{1});
  const float start = world.RunnerOnRoad().z;
  world.Do(ChangeLaneRight);
  world.Frames(1);
  // Three metres are crossed at about 15 metres a second, so even a frame of 1/144 second gives
  // 0.104, just over the limit.
  EXPECT_GT(world.RunnerOnRoad().x, 0.1f);
  EXPECT_NEAR(world.RunnerOnRoad().z, start + frame * world.motor().ForwardSpeed(), 0.01f);
  // Takes off the frame that has already run, so that 0.1 seconds have passed since the request
  // and half the way is done.
  world.Step(Seconds{0.1 - frame});
  EXPECT_NEAR(world.RunnerOnRoad().x, 1.5f, 0.05f);
  world.Step(Seconds{0.15});
  EXPECT_NEAR(world.RunnerOnRoad().x, 3, 1e-3f);
  EXPECT_NEAR(world.RunnerOnRoad().z, world.road().Along, 0.01f);
}

TEST_P(AtEveryFrameRate, TheSpeedFollowsItsCurve) {
  world.Step(Seconds{45.2});
  // The speed is expected as a share of 21: 13.02 here and 17.01 after 120.2 seconds.
  EXPECT_NEAR(world.motor().ForwardSpeed(), 0.62f * 21, 0.1f);
  EXPECT_EQ(world.motor().AccelerationBracket(), 1);
  world.Step(Seconds{75});
  EXPECT_NEAR(world.motor().ForwardSpeed(), 0.81f * 21, 0.1f);
}

TEST_P(AtEveryFrameRate, TheFeetStayOnTheGroundOverAHill) {
  const auto putSlope = [&](float along, float degrees) {  // a slope of ten metres, up from the road or down to it
    SceneObject& slope = world.PutBox({0, 0, 0}, {9, 1, 10}).Owner();
    slope.SetRotation(Euler({degrees, 0, 0}));
    // A negative angle leads up. The box is shifted by half its length so that the foot of the
    // slope lies at `along`, whether it begins there or ends there.
    const float middle = degrees < 0 ? 5 : -5;
    slope.SetPosition(Vec3(0, 0, along) + slope.Rotation() * Vec3(0, -0.5f, middle));
  };
  putSlope(20, -26.565f);
  putSlope(56, 26.565f);
  // A slope of 10 metres at 26.565 degrees rises 4.472 and covers 8.944 along the road. The
  // plateau therefore runs from 28.944 to 47.056 with its top at 4.472, flush with both slopes.
  world.PutBox({0, 3.972f, 38}, {9, 1, 18.112f});
  world.Step(Seconds{0.5});
  float highest = 0;
  while (world.RunnerOnRoad().z < 70) {
    world.Frames(1);
    ASSERT_TRUE(world.motor().IsGrounded()) << world.RunnerOnRoad().z;
    highest = std::max(highest, world.RunnerOnRoad().y);
  }
  EXPECT_NEAR(highest, 4.47f, 0.1f);
}

TEST(RunnerMotor, FallsNoFasterThanTwiceTheFastFallSpeed) {
  RunnerWorld world({.Ground = false});
  world.Do(FastFall);
  world.Step(Seconds{3});
  EXPECT_FLOAT_EQ(world.motor().VerticalSpeed(), -2 * world.motor().FastFallSpeed());
  EXPECT_TRUE(world.motor().IsInUnrecoverableFall());
  EXPECT_EQ(world.motor().GetNaturalRunnerSpeed(), 0);  // speed does not grow in the air
}

TEST(RunnerMotor, AJumpAskedForInAPauseComesAfterIt) {
  RunnerWorld world;
  world.Step(Seconds{0.5});
  world.motor().QueueJump(2);
  // A step of no time must neither start the queued jump nor drop it.
  world.game.Step(0);
  EXPECT_TRUE(world.motor().HasJumpQueued());
  world.Frames(5);
  EXPECT_GT(world.RunnerOnRoad().y, 0.5f);
}

// ---- what stands in the way ----

TEST(RunnerMotor, AWallStopsTheRunnerAndTheRoadWaits) {
  for (const Vec3 heading : {Forward, Right, -Right}) {
    RunnerWorld world({.Heading = heading});
    BoxCollider& wall = world.PutBox({0, 2, 20.5f}, {9, 4, 1});
    world.Step(Seconds{5});
    // The near face of the wall is at 20, and the runner's middle halts 0.35 before it, though
    // five seconds would have taken it to about 50.
    EXPECT_NEAR(world.RunnerOnRoad().z, 20 - 0.35f, 0.05f);
    EXPECT_NEAR(world.motor().TotalXZDistanceMoved(), 20 - 0.35f, 0.05f);
    Destroy(&wall.Owner());
    const float before = world.RunnerOnRoad().z;
    // Had the road run on behind the wall, the runner would now leap forward to catch up with it.
    world.Frames(2);
    EXPECT_LT(world.RunnerOnRoad().z, before + 0.8f);  // the step up is no jump in place
    world.Step(Seconds{1});
    EXPECT_GT(world.RunnerOnRoad().z, 28);
  }
}

TEST(RunnerMotor, AJumpDoesNotStickToAnEdge) {
  for (const float edge : {2.6f, 2.4f, 1.5f, 0.4f}) {  // distance of the platform's edge from where the runner jumps
    SCOPED_TRACE(edge);
    RunnerWorld world;
    // The value serves as the platform's height: the box is centred at half of it, so its top lies
    // at y = edge. Its front is at z 15, about 4 metres from the jump. A jump rises to about 2.68,
    // so 2.6 is only just cleared.
    world.PutBox({0, edge / 2, 30}, {9, edge, 30});
    while (world.RunnerOnRoad().z < 11) world.Frames(1);
    world.Do(Jump);
    float slowest = 1;
    for (int i = 0; i < 60; ++i) {
      const float before = world.RunnerOnRoad().z;
      world.Frames(1);
      // Keeps the shortest advance of a frame; a runner caught on the edge would bring it close to
      // zero.
      slowest = std::min(slowest, world.RunnerOnRoad().z - before);
    }
    EXPECT_NEAR(world.RunnerOnRoad().y, edge, 0.05f);
    EXPECT_GT(slowest, 0.1f);
  }
}

TEST(RunnerMotor, AWallBesideTheRunnerRefusesALaneChangeButNotAForcedOne) {
  RunnerWorld world;
  // Stands between the middle and the right lane, from z 0 to 40.
  world.PutBox({1.6f, 1, 20}, {0.2f, 2, 40});
  int refused = 0, invalid = 0;
  world.motor().LaneChangeRejected.Add([&](const LaneBlockerInfo& info) {
    ++refused;
    EXPECT_TRUE(info.HitInfo.Collider);
  });
  world.motor().InvalidLaneChangeRejected.Add([&](LaneChangeDirection) { ++invalid; });
  world.Step(Seconds{0.5});
  world.Do(ChangeLaneRight);
  world.Step(Seconds{0.3});  // the runner repeats the move for a moment
  const int tries = refused;
  EXPECT_GE(tries, 1);
  EXPECT_NEAR(world.RunnerOnRoad().x, 0, 1e-3f);
  // The first move reaches the left lane. The second would leave the road, which is reported as
  // invalid and not as a blocked lane.
  for (int i = 0; i < 2; ++i) {
    world.Do(ChangeLaneLeft);
    world.Step(Seconds{0.3});
  }
  EXPECT_EQ(invalid, 1);
  EXPECT_EQ(refused, tries);
  // Leads from the left lane to the middle. Unlike an ordinary change, it cannot be taken back by
  // the opposite move asked for right after it.
  world.Do(ForceChangeLaneRight);
  world.Do(ChangeLaneLeft);
  world.Frames(2);
  EXPECT_TRUE(world.motor().IsLaneChanging());
  EXPECT_FALSE(world.motor().CanQueueLaneChange(LaneChangeDirection::Left));
}

// Three lanes that lead down, the right one `higher` metres above the others.
void LeadDown(RunnerWorld& world, float higher) {
  constexpr float Fall = 0.25f;  // metres for each metre along, as on steps
  for (const float lane : {-3.f, 0.f, 3.f}) {
    const Quat slope = AngleAxis(std::atan(Fall) * ToDegrees, Right);
    const Vec3 top{lane, lane > 0 ? higher : 0, 0};
    // Places the centre half a thickness below `top`, measured square to the slope, so that the
    // upper face passes through `top`.
    world.PutBox(Zero, {3, 1, 200}).Owner().SetPose(top - slope * Up * 0.5f, slope);
  }
  world.road().Fall = Fall;
  world.Step(Seconds{0.5});
  // A failed ASSERT leaves only this helper, and the calling test goes on.
  ASSERT_TRUE(world.motor().IsGrounded());
}

TEST(RunnerMotor, ChangesLanesOnTheWayDownUnlessTheOtherLaneLiesHigher) {
  for (const float higher : {0.f, 1.f}) {
    SCOPED_TRACE(higher);
    RunnerWorld world({.Ground = false});
    LeadDown(world, higher);
    world.Do(ChangeLaneRight);
    world.Step(Seconds{0.3});
    // A right lane one metre up refuses the change, so the runner stays at 0.
    EXPECT_NEAR(world.RunnerOnRoad().x, higher > 0 ? 0 : 3, 0.1f);
  }
}

TEST(RunnerMotor, ChangesLanesAtOnceWhileHoppingDownSteps) {
  RunnerWorld world({.Ground = false});
  world.motor().SetNaturalRunnerSpeed(16);
  LeadDown(world, 0);
  // Lifts the runner off the slope; the loop below then waits until it is within a hop of the
  // ground but has not landed.
  world.runner().Transform().SetPosition(world.runner().Position() + Up);
  constexpr float Hop = 0.15f;  // metres
  do world.Frames(1);
  while (world.runner().Position().y - world.motor().GroundInfo().HitLocation.y > Hop);
  ASSERT_FALSE(world.motor().IsGrounded());
  world.motor().ResetVerticalSpeed();
  world.Do(ChangeLaneRight);
  world.Frames(1);
  EXPECT_TRUE(world.motor().IsLaneChanging());
}

TEST(RunnerMotor, ALaneChangeCanBeTakenBackButNotRepeated) {
  RunnerWorld world;
  world.Step(Seconds{0.5});
  world.Do(ChangeLaneLeft);
  world.Frames(4);
  // The runner is already on its way left, so only the way back is open.
  EXPECT_FALSE(world.motor().CanQueueLaneChange(LaneChangeDirection::Left));
  const float before = world.RunnerOnRoad().x;
  world.Do(ChangeLaneRight);
  world.Frames(1);
  EXPECT_GT(world.RunnerOnRoad().x, before);
  world.Step(Seconds{0.3});
  EXPECT_NEAR(world.RunnerOnRoad().x, 0, 1e-3f);
}

// ---- the road ----

TEST(RunnerMotor, StandsAtANewPlaceAtOnce) {
  RunnerWorld world;
  world.Step(Seconds{0.5});
  world.Do(ChangeLaneLeft);
  world.Frames(3);
  world.runner().SetTrackLaneFollower(std::make_shared<StraightRoad>(50));
  world.Frames(1);
  // The unfinished lane change is dropped along with the old road, so the runner is in the middle
  // lane again.
  EXPECT_LT(Distance(world.RunnerOnRoad(), {0, 0, 50}), 0.3f);
  EXPECT_NEAR(world.motor().TotalXZDistanceMoved(), 5.5f, 0.5f);  // pushed distance does not count as run
}

TEST(RunnerMotor, AnEarlySwipeWaitsForTheBend) {
  RunnerWorld world;
  // Ground for the road after the corner: x from 0 to 100, z from 25.5 to 34.5.
  world.PutBox({50, -0.5f, 30}, {100, 1, 9});
  world.road().TurnAt = 30;
  while (world.RunnerOnRoad().z < 20) world.Frames(1);
  // Asked for about 10 metres before the corner, so the swipe has to be kept until the turn is
  // reached.
  world.Do(ChangeLaneRight);
  for (int i = 0; i < 120; ++i) {
    const Vec3 before = world.RunnerOnRoad();
    world.Frames(1);
    EXPECT_LT(Distance(before, world.RunnerOnRoad()), 0.5f);  // no jump in place at the corner
  }
  // A swipe spent on a change of lane would have left the runner 3 metres beside this line.
  EXPECT_NEAR(world.RunnerOnRoad().z, 30, 0.01f);
  EXPECT_GT(world.RunnerOnRoad().x, 9);
}

TEST(RunnerMotor, StopsWhereTheLaneEndsUntilItHasAnother) {
  RunnerWorld world;
  world.road().End = 10;
  world.Step(Seconds{2});
  EXPECT_TRUE(world.motor().HasReachedEndOfLane());
  EXPECT_NEAR(world.RunnerOnRoad().z, 10, 0.2f);
  // Takes effect without a frame in between, and also clears the end-of-lane mark.
  world.motor().MoveToStartOfCurrentLane();
  EXPECT_FALSE(world.motor().HasReachedEndOfLane());
  EXPECT_NEAR(world.RunnerOnRoad().z, 0, 1e-3f);
}

// ---- touching ----

struct Bystander final : Component, IRunnerPawnCollidable {
  void HandlePawnColliderEntered(IRunnerPawn&, const MotorCollisionInfo&) override { Say(Name() + "+"); }
  void HandlePawnColliderExited(IRunnerPawn&) override { Say(Name() + "-"); }
};

TEST(RunnerMotor, ReportsTheBeginningAndTheEndOfEachTouchOnce) {
  Register<Bystander>("Bystander");
  Said();  // drops events of earlier tests
  for (const double frameRate : {20, 144}) {
    RunnerWorld world({.FrameRate = frameRate});
    const auto put = [&](const char* name, float along, float length) -> SceneObject& {
      SceneObject& object = world.PutBox({0, 1, along}, {2, 2, length}, Layer::Obstacle, true).Owner();
      object.SetName(name);
      object.Add<Bystander>();
      return object;
    };
    put("long", 5, 2);
    // At 20 frames a second the runner covers about half a metre a frame and can step right over
    // this box, yet both events must come.
    put("thin", 8, 0.1f);
    SceneObject &off = put("off", 12, 2), &gone = put("gone", 16, 2);
    const auto runTo = [&](float along) {
      while (world.RunnerOnRoad().z < along) world.Frames(1);
    };
    // Stops inside "off", which spans 11 to 13, so it is switched off while being touched.
    runTo(12);
    off.SetActive(false);
    runTo(16);
    Destroy(&gone);
    runTo(20);
    // Switching an object off still ends its touch, while a destroyed one gets no exit call. Said
    // also empties its record, so the second frame rate starts afresh.
    EXPECT_EQ(Said(), "long+ long- thin+ thin- off+ off- gone+ ");
  }
}

TEST(RunnerMotor, AllocatesNothingWhileRunning) {
  RunnerWorld world;
  // A box every 5 metres up to 195 keeps touches beginning and ending while allocations are
  // counted.
  for (int i = 0; i < 40; ++i) world.PutBox({0, 1, 5.0f * static_cast<float>(i)}, {2, 2, 2}, Layer::Obstacle, true);
  world.Step(Seconds{2});
  world.runner().AnimatorWrapper().Internal()->SetEnabled(false);  // steps raise dust, which would allocate
  // One jump and three more seconds come before the count, so that what is allocated on first use
  // is not held against the run.
  world.motor().QueueJump(2);
  world.Step(Seconds{3});
  const long before = allocations;
  world.Step(Seconds{10});
  EXPECT_EQ(allocations, before);
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
