/*
 * Checks where the connector places a stretch behind its parent, on straight road, after a bend
 * and at both exits of a fork. Each test builds a chain of nodes from hand-made lanes, parents
 * first, and compares the world positions where single lanes start. The end of a node is set when
 * it is laid, so that it is there when a child is connected.
 */
#include <gtest/gtest.h>

#include "../lanes/drawn_road.h"
#include "engine/loop/test_game.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/lanes/drawn_lane.h"
#include "game/track/planning/layout/track_segment_blueprint_connector.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

struct DrawnStretch final : TrackBlueprintTemplate {
  DrawnStretch(const RunnerMode::TrackLanes& lanes, TrackSegmentShape shape, int startingLanes) {
    TrackLanes_ = lanes;
    Experience_ = SegmentExperience(1, shape, {});
    StartingLaneCount_ = startingLanes;
  }
};

class SegmentConnector : public testing::Test {
 protected:
  // The node joins its parent before it is connected, since the connector finds the parent through
  // the node. The order of the calls also decides which way out of a fork a child gets.
  std::shared_ptr<TrackLayoutNode> Lay(DrawnStretch& stretch, TrackLayoutNode* behind = nullptr) {
    const auto node = std::make_shared<TrackLayoutNode>();
    node->SegmentShape = stretch.Experience().Shape();
    node->SegmentBlueprint = std::make_shared<TrackBlueprintInstance>(&stretch);
    if (behind) behind->AddNextNode(node);
    connector.ConnectNodeToParent(*node);
    node->EndingNodePosition = stretch.TrackLanes().EndingNodePosition;
    node->EndingNodeForward = stretch.TrackLanes().EndingNodeForward;
    // Lanes that give no direction for their end have the end calculated from the lanes
    // themselves.
    if (node->EndingNodeForward == Zero) {
      stretch.TrackLanes().CalculateEndingNodePositionAndForward(node->EndingNodePosition, node->EndingNodeForward);
    }
    return node;
  }
  // Turns the local start of the lane first and then moves it; the other order would turn the
  // node's position too.
  static Vec3 StartOfLane(const TrackLayoutNode& node, int lane) {
    return node.Position +
           node.Rotation * node.SegmentBlueprint->Template->TrackLanes().SurfaceSplines()[lane].StartOfLane();
  }

  TestGame game;
  DrawnStretch straight{StraightLanes(), TrackSegmentShape::Straight, 3};
  DrawnStretch bend{BendLeftLanes(), TrackSegmentShape::PerpendicularTurn, 3};
  DrawnStretch fork{ForkLanes(), TrackSegmentShape::Junction, 3};
  DrawnStretch widening{WideningLanes(), TrackSegmentShape::Straight, 1};
  TrackSegmentBlueprintConnector connector{{0, 0, 10}};
};

// The road starts at z = 10 and the straight stretch brings the bend to z = 58. Behind the bend
// the road runs towards negative x, so the lanes lie side by side along z: lane 0 at 73 and lane 2
// at 79.
TEST_F(SegmentConnector, LanesGoOnBehindABend) {
  const auto start = Lay(straight), corner = Lay(bend, start.get()), behind = Lay(straight, corner.get());
  EXPECT_TRUE(Approximately(StartOfLane(*start, 0), Vec3(-3, 0, 10)));
  EXPECT_TRUE(Approximately(StartOfLane(*corner, 0), Vec3(-3, 0, 58)));
  EXPECT_TRUE(Approximately(StartOfLane(*behind, 0), Vec3(-6, 0, 73)));  // where the lanes of the bend lead
  EXPECT_TRUE(Approximately(StartOfLane(*behind, 2), Vec3(-6, 0, 79)));
  EXPECT_TRUE(Approximately(behind->Rotation * Forward, Vec3(-1, 0, 0)));
}

TEST_F(SegmentConnector, EachWayOutOfAForkHasItsOwnExit) {
  const auto junction = Lay(fork);
  // The first child takes the left exit, the second the right one. Both exits lie 9 m beyond the
  // start of the fork at z = 10, which gives z = 19.
  const auto left = Lay(widening, junction.get()), right = Lay(straight, junction.get());
  EXPECT_TRUE(Approximately(StartOfLane(*left, 1), Vec3(-12, 0, 19)));
  EXPECT_TRUE(Approximately(left->Rotation * Forward, Vec3(-1, 0, 0)));
  EXPECT_TRUE(Approximately(StartOfLane(*right, 2), Vec3(12, 0, 19)));  // where its outermost lane leads
  EXPECT_TRUE(Approximately(right->Rotation * Forward, Vec3(1, 0, 0)));
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
