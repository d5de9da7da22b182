/*
 * Sends the runner over a drawn road with bends, forks and changing lanes, and checks in each
 * frame that it keeps its pace and stays with its lane. The road is laid completely before the
 * follower is made from its lanes. The test and the runner share that follower: the runner moves
 * by it, while the test asks it when a turn is near or a lane is free and requests the move.
 */
#include <gtest/gtest.h>

#include "game/track/lanes/track_lane_follower_2.h"
#include "runner/runner_world.h"
#include "said.h"
#include "track/lanes/drawn_road.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

TEST(RunnerOnLanes, KeepsItsPaceThroughBendsForksAndLaneChanges) {
  for (const double frameRate : {20, 60}) {
    SCOPED_TRACE(frameRate);
    RunnerWorld world({.Ground = false, .FrameRate = frameRate});
    // Started before the road is laid, so messages from building it are caught as well.
    const auto watch = LogWatch::Start();
    // One wide floor carries the runner wherever the bends lead.
    world.PutBox({0, -0.5f, 0}, {1000, 1, 1000});
    DrawnRoad road;
    for (int i = 0; i < 2; ++i) {
      for (const auto& lanes : {StraightLanes(), BendLeftLanes(), StraightLanes(), ForkLanes(), WideningLanes()}) {
        road.Lay(lanes);
        if (lanes.ConnectionRulePerLaneIndexCount() > 0) {  // the lane divides: take the left way
          const SceneObject& fork = road.Lanes.TrackLane2Segments().back()->AssociatedTrackSegment->Owner();
          road.GoOnAt(fork.WorldPoint({-12, 0, 9}), road.Heading * AngleAxis(-90, Up));
        }
      }
    }
    const auto follower = std::make_shared<TrackLaneFollower2>(road.Lanes, Vec3(0, 0, 1));
    world.runner().SetTrackLaneFollower(follower);
    const RunnerMotor& motor = world.motor();
    int turns = 0, changes = 0;
    for (bool asked = false; motor.TotalXZDistanceMoved() < 270;) {
      const bool corner = follower->GetDistanceToTurn(LaneChangeDirection::Left).value_or(99) < 8;  // half a second
      if (corner && !asked) {
        world.Do(StandardRunnerAction::ChangeLaneLeft);
        ++turns;
      } else if (!corner && !motor.IsLaneChanging() && follower->CanChangeLane(LaneChangeDirection::Left, 20)) {
        world.Do(StandardRunnerAction::ChangeLaneLeft);
        ++changes;
      }
      // Remembers the approach, so that a corner gets one swipe, in the first frame within 8
      // metres, and not one in each frame.
      asked = corner;
      const Vec3 before = world.runner().Position();
      world.Frames(1);
      // Turns the way of one frame into metres a second, which makes a jump in place stand out:
      // one metre in a frame at 60 frames a second reads as 60.
      const float pace = Distance(before, world.runner().Position()) * static_cast<float>(frameRate);
      ASSERT_GT(pace, motor.ForwardSpeed() * 0.8f) << motor.TotalXZDistanceMoved();
      ASSERT_LT(pace, motor.ForwardSpeed() + 31) << motor.TotalXZDistanceMoved();  // a lane change adds sideways speed
      if (!motor.IsLaneChanging()) {
        // Not checked during a lane change, when the runner is between two lanes.
        ASSERT_LT(Distance(world.runner().Position(), follower->Position()), 1) << motor.TotalXZDistanceMoved();
      }
    }
    SetLogHandler(nullptr);
    EXPECT_EQ(watch->Last(), "");
    EXPECT_EQ(turns, 2);
    EXPECT_GE(changes, 2);
  }
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
