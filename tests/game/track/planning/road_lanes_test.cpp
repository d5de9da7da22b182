/*
 * Drives a lane follower along ten kilometres of planned road and checks that no step jumps or
 * stalls. The plan moves on by one stretch, the new stretch is laid behind the current one, and
 * the follower then runs until it stands on it. After that the old segment is removed and more
 * road is planned, so that two laid segments are enough at any time.
 */
#include <gtest/gtest.h>

#include "../lanes/drawn_road.h"
#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "framework/objects/service_locator.h"
#include "game/track/planning/layout/track_segment_blueprint_connector.h"
#include "game/track/planning/track_system_configuration.h"
#include "game/track/themes/nembra_default_assets.h"
#include "planned_road.h"
#include "said.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using enum LaneChangeDirection;

// Follows the lanes of the game's own road, and takes every kind of fork each way.
class LanesOfTheRoad : public testing::Test {
 protected:
  static constexpr float Step = 0.25f;  // 15 m/s at 60 frames a second

  LanesOfTheRoad() {
    ServiceLocator::Initialize();
    Services().Register(assets->Find<NembraDefaultAssets>("track/default_assets"));
    auto* system = assets->Find<TrackSystemConfiguration>("track/roads/system");
    connector = TrackSegmentBlueprintConnector(system->StartingPosition);
    plan = std::make_unique<PlannedRoad>(Ref(system), 7);
    plan->Plan();
    plan->Step();
  }

  // Fills in the end of the node as well as laying its lanes, because the test later reads
  // EndingNodeForward to tell a left bend from a right one.
  Ref<TrackSegment> Lay(TrackLayoutNode& node) {
    const TrackLanes& lanes = node.SegmentBlueprint->Template->TrackLanes();
    node.EndingNodePosition = lanes.EndingNodePosition;
    node.EndingNodeForward = lanes.EndingNodeForward;
    connector.ConnectNodeToParent(node);
    road.GoOnAt(node.Position, node.Rotation);
    return &road.Lay(lanes);
  }

  // Makes one frame's move: a change of lanes if the corner is less than a step away, else a step
  // forward. Either may cover at most 0.275 m. A corner may be nearer than a full step, so the
  // lower limit of 0.225 m holds for plain travel alone.
  void Move(TrackLaneFollower2& follower, std::optional<LaneChangeDirection> turn) {
    const Vec3 before = follower.Position();
    const std::optional<float> distance = turn ? follower.GetDistanceToTurn(*turn) : std::nullopt;
    const bool isAtCorner = distance && *distance < Step;
    const float moved = Distance(before, isAtCorner ? follower.ChangeLanes(*turn) : follower.TravelForward(Step));
    ASSERT_LT(moved, Step * 1.1f);
    if (!isAtCorner) ASSERT_GT(moved, Step * 0.9f);
  }

  TestGame game;
  DrawnRoad road;
  TrackSegmentBlueprintConnector connector{Zero};
  std::unique_ptr<PlannedRoad> plan;
};

TEST_F(LanesOfTheRoad, LeadOnThroughEveryBendAndFork) {
  const auto log = LogWatch::Start();
  Ref<TrackSegment> here = Lay(*plan->Under);
  TrackLaneFollower2 follower(road.Lanes, plan->Under->Position);
  while (plan->Under->DistanceFromStart < 10'000) {
    const auto node = plan->Under;
    const std::string name = NameOf(*node->SegmentBlueprint->Template);
    plan->Step();
    // Of three ways, 0 turns left, 2 turns right and 1 leaves `turn` empty; of two ways, 1 is
    // already the right one.
    const int ways = static_cast<int>(node->Next().size()), way = node->GetNextNodeIndex(*plan->Under);
    std::optional<LaneChangeDirection> turn;
    if (node->IsATrackBranch() && way == 0) turn = Left;
    if (node->IsATrackBranch() && way > 0 && way + 1 == ways) turn = Right;
    if (node->SegmentShape == TrackSegmentShape::PerpendicularTurn) turn = node->EndingNodeForward.x < 0 ? Left : Right;
    const Ref<TrackSegment> next = Lay(*plan->Under);

    if (node->SegmentShape == TrackSegmentShape::Junction) {  // changes to the lane that leads the chosen way
      while (follower.CanChangeLane(turn.value_or(Left), 3)) follower.ChangeLanes(turn.value_or(Left));
      // Without a turn the loop above has gone left as far as it could, so one change back reaches
      // the lane beside the outermost.
      if (!turn) follower.ChangeLanes(Right);
    }
    float ran = 0;
    // The limit of 100 m ends the loop when the lanes never reach the next segment.
    for (; follower.CurrentTrackSegment() != next && ran < 100; ran += Step) {
      ASSERT_NO_FATAL_FAILURE(Move(follower, turn)) << name << " after " << ran << " m";
    }
    ASSERT_LT(ran, 100) << name << " does not lead on to " << NameOf(*plan->Under->SegmentBlueprint->Template);
    // The lanes leave the road while their segment still exists; destroying the owner first would
    // leave `here` without an object.
    road.Lanes.RemoveSegment(*here);
    Destroy(&here->Owner());
    here = next;
    plan->Plan();
  }
  EXPECT_EQ(log->Last(), "");
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
