/*
 * Keeps a place on an editable lane: the lane, the distance down it, the node passed last, and the
 * position and tangent that follow from them. Moves change the distance or the lane first and then
 * call Refresh, which derives the rest from the lane. Questions about other lanes go by the Left,
 * Right, Next and Previous links of the nodes and leave the place as it is. When the lanes are
 * shortened, an event corrects the distance. The functions at the end sort a whole network of
 * linked nodes into lanes, to find the middle of the road or the lane nearest to the follower.
 */
#include "tools/pages/track_lane_follower.h"

#include <algorithm>
#include <limits>

#include "engine/errors/errors.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

TrackLaneNode* Beside(const TrackLaneNode& node, LaneChangeDirection direction) {
  return IsToTheLeft(direction) ? node.Left : node.Right;
}

// The nearest place between two nodes; the line may go on beyond them.
Vec3 Project(const TrackLaneNode& node, const TrackLaneNode& other, Vec3 position) {
  const Vec3 way = Normalized(other.Position - node.Position);
  return node.Position + way * Dot(way, position - node.Position);
}

}  // namespace

// The position is set before FollowLane is called, because FollowLane looks for the place on the
// lane that is nearest to it.
TrackLaneFollower::TrackLaneFollower(Track::Spline::TrackLanes& trackLanes, Vec3 initialPosition)
    : lanes_(trackLanes), whenShortened_(Listen()) {
  const ITrackLane* const closest = trackLanes.FindLaneClosestTo(initialPosition);
  if (!closest) throw InvalidArgument("There are no lanes to follow", "trackLanes");
  at_.Position = initialPosition;
  FollowLane(*closest);
}

// A copy adds a listener of its own, since the listener captures `this` and the destructor removes
// it by its token. With a shared token, the first of the two to go would silence the other.
TrackLaneFollower::TrackLaneFollower(const TrackLaneFollower& other)
    : ITrackLaneFollower(other), lanes_(other.lanes_), whenShortened_(Listen()), at_(other.at_) {}

Event<>::Token TrackLaneFollower::Listen() {
  return lanes_.LanesWereShortened.Add([this] { RespondToLanesBeingShortened(); });
}

// Expects Lane and DistanceDownLane to be set. The position comes before the tangent, which is
// looked up by it. The length is noted so that a later shortening can be measured against it.
Vec3 TrackLaneFollower::Refresh() {
  at_.Position = at_.Lane->FindPosition(at_.DistanceDownLane);
  at_.Tangent = at_.Lane->GetTangentAtPosition(at_.Position);
  at_.LastKnownLaneLength = at_.Lane->Length();
  return at_.Position;
}

// Keeps the world position as nearly as the new lane allows: the distance is found from the old
// position, and only then does Refresh replace that position with one on the lane.
Vec3 TrackLaneFollower::FollowLane(const ITrackLane& laneToFollow) {
  at_.Lane = &laneToFollow;
  at_.DistanceDownLane = laneToFollow.FindDistanceNearest(at_.Position);
  at_.Node = laneToFollow.GetNodeAtDistance(at_.DistanceDownLane);
  return Refresh();
}

// ---- along the lane ----

bool TrackLaneFollower::HasDistanceRemainingInLane(float distance) const {
  // Landing exactly on the end counts as staying in the lane. At 45 of 50 metres, 5 more are
  // possible and 6 are not.
  return at_.Lane->Length() >= at_.DistanceDownLane + distance;
}

Vec3 TrackLaneFollower::TravelForward(float distance) {
  if (distance < 0) throw InvalidArgument("Distance cannot be negative", "distanceToTravel");
  if (!HasDistanceRemainingInLane(distance)) {
    throw InvalidArgument(Format("Distance specified would cause lane follower to leave the lane (current distance: "
                                 "{0}, lane length: {1}, travel distance: {2}",
                                 at_.DistanceDownLane, at_.Lane->Length(), distance),
                          "distanceToTravel");
  }
  at_.DistanceDownLane += distance;
  Refresh();
  // Moves the node on while the position lies beyond the next node, measured along the current
  // node's forward direction. It is a loop because one long step can pass several nodes. The last
  // node has no Next and stays.
  while (at_.Node && at_.Node->Next && Dot(at_.Position - at_.Node->Next->Position, at_.Node->Forward) > 0) {
    at_.Node = at_.Node->Next;
  }
  return at_.Position;
}

void TrackLaneFollower::MoveToStart() {
  at_.DistanceDownLane = 0;
  // The node is set by hand, because Refresh doesn't touch it and TravelForward only ever moves it
  // forward. The lane must have at least one node.
  at_.Node = at_.Lane->Nodes().front();
  Refresh();
}

void TrackLaneFollower::MoveToEnd() {
  at_.DistanceDownLane = at_.Lane->Length();
  at_.Node = at_.Lane->Nodes().back();
  Refresh();
}

// Takes off what the lane has lost. At 30 of 100 metres, a cut to 80 leaves the follower at 10,
// which is the same place in the world, so position and node stay. Noting the new length makes a
// second call for the same cut change nothing.
void TrackLaneFollower::RespondToLanesBeingShortened() {
  at_.DistanceDownLane -= at_.LastKnownLaneLength - at_.Lane->Length();
  at_.LastKnownLaneLength = at_.Lane->Length();
}

Vec3 TrackLaneFollower::GetPositionOffsetFromCurrentPosition(float offset) const {
  return at_.Lane->FindPosition(at_.DistanceDownLane + offset);
}

Vec3 TrackLaneFollower::FindPositionFromNextNode(Vec3 worldPosition) const {
  // Takes the height of the next node, or of the current one at the end of the lane, so that only
  // x and z of the given position count. The follower must have a node.
  const TrackLaneNode& node = at_.Node->Next ? *at_.Node->Next : *at_.Node;
  return at_.Lane->FindPositionNearest({worldPosition.x, node.Position.y, worldPosition.z});
}

// ---- to other lanes ----

// Forced changes also use the last neighbour that the lane had farther back.
const ITrackLane* TrackLaneFollower::GetLane(LaneChangeDirection direction) const {
  // For a forced change, walks back until a node has a neighbour on that side; otherwise only the
  // current node is asked. The result is null if the links run out first.
  const TrackLaneNode* node = at_.Node;
  while (node && IsForced(direction) && !Beside(*node, direction)) node = node->Previous;
  const TrackLaneNode* const beside = node ? Beside(*node, direction) : nullptr;
  return beside ? beside->Lane : nullptr;
}

// An unforced change needs a neighbour both here and at the place where the change would end. A
// forced one is allowed without a look at the nodes, so ChangeLanes can still throw after it.
bool TrackLaneFollower::CanChangeLane(LaneChangeDirection direction, float laneChangeDistance) const {
  if (IsForced(direction)) return true;
  const ITrackLane* const next = at_.Lane->GetLaneConnectedTo();
  // If the change would end beyond this lane and another is connected, the distance is measured on
  // that one, from its point nearest to the follower.
  const TrackLaneNode* const ahead =
      next && !HasDistanceRemainingInLane(laneChangeDistance)
          ? next->GetNodeAtDistance(next->FindDistanceNearest(at_.Position) + laneChangeDistance)
          : at_.Lane->GetNodeAtDistance(at_.DistanceDownLane + laneChangeDistance);
  return at_.Node && ahead && Beside(*at_.Node, direction) && Beside(*ahead, direction);
}

// Finds a lane that lies beside the road farther ahead, whether or not it has begun here. Null for
// forced changes, at the lane's last node, and when the offset doesn't reach another node.
const ITrackLane* TrackLaneFollower::GetExpandingLane(LaneChangeDirection direction, float offset) const {
  const TrackLaneNode* const ahead = at_.Lane->GetNodeAtDistance(at_.DistanceDownLane + offset);
  if (IsForced(direction) || !ahead || ahead == at_.Node || !at_.Node || !at_.Node->Next) return nullptr;
  const TrackLaneNode* const beside = Beside(*ahead, direction);
  return beside ? beside->Lane : nullptr;
}

bool TrackLaneFollower::CanChangeToExpandingLane(LaneChangeDirection direction, float offset) const {
  return GetExpandingLane(direction, offset);
}

bool TrackLaneFollower::CanTurnToLane(LaneChangeDirection) const {
  throw NotImplemented("Lanes that can be edited have no corners");
}

Vec3 TrackLaneFollower::ChangeLanes(LaneChangeDirection direction) {
  const ITrackLane* const lane = GetLane(direction);
  if (!lane) throw InvalidArgument(Format("No lane in the direction {0}", NameOfEnum(direction)), "direction");
  return FollowLane(*lane);
}

Vec3 TrackLaneFollower::ChangeToConnectedLane() {
  const ITrackLane* const next = at_.Lane->GetLaneConnectedTo();
  if (!next) throw InvalidOperation("The current followed lane is not connected to another lane");
  return FollowLane(*next);
}

Vec3 TrackLaneFollower::GetPositionInLaneOffsetFromCurrentPosition(LaneChangeDirection direction, float offset) const {
  const ITrackLane* lane = GetLane(direction);
  if (!lane) return GetPositionOffsetFromCurrentPosition(offset);
  const ITrackLane* const next = lane->GetLaneConnectedTo();
  // If the offset leads past the end of the neighbouring lane, its connected lane is used and the
  // nearest distance is found anew there. At 48 of 50 metres, an offset of 5 gives 53 and so
  // switches.
  if (next && lane->FindDistanceNearest(at_.Position) + offset > lane->Length()) lane = next;
  return lane->FindPosition(lane->FindDistanceNearest(at_.Position) + offset);
}

// ---- all lanes beside each other ----

TrackLaneNode* TrackLaneFollower::GetLeftmostNode() const {
  TrackLaneNode* node = at_.Node;
  while (node && node->Left) node = node->Left;
  return node;
}

// Goes by the neighbours of the current node alone, so lanes that begin or end elsewhere don't
// count. Empty if the follower has no node.
std::vector<const ITrackLane*> TrackLaneFollower::GetLanesLeftToRight() const {
  std::vector<const ITrackLane*> lanes;
  for (const TrackLaneNode* node = GetLeftmostNode(); node; node = node->Right) lanes.push_back(node->Lane);
  return lanes;
}

// Floods the network from one node: a step left lowers the index, a step right raises it. Going
// back is a loop, so only the other three directions deepen the stack. Visited ends the walk at
// known nodes; it must be false beforehand, and the caller has to clear it.
void TrackLaneFollower::CategorizeNodesByLaneInt(TrackLaneNode* workingNode, int laneIndex,
                                                 std::vector<TrackLaneNode*>& allTrackLaneNode) {
  for (TrackLaneNode* node = workingNode; node && !node->Visited; node = node->Previous) {
    node->Visited = true;
    node->WorkingLaneIndex = laneIndex;
    allTrackLaneNode.push_back(node);
    CategorizeNodesByLaneInt(node->Left, laneIndex - 1, allTrackLaneNode);
    CategorizeNodesByLaneInt(node->Right, laneIndex + 1, allTrackLaneNode);
    CategorizeNodesByLaneInt(node->Next, laneIndex, allTrackLaneNode);
  }
}

void TrackLaneFollower::CategorizeNodesByLaneOptimized(TrackLaneNode& workingNode,
                                                       NodesByLane& allTrackLaneNodesByLane) {
  for (auto& lane : allTrackLaneNodesByLane) lane.clear();
  std::vector<TrackLaneNode*> nodes;
  CategorizeNodesByLaneInt(&workingNode, 0, nodes);
  // The walk counts from the starting node, so indexes can be negative. Subtracting the smallest
  // turns -1, 0 and 1 into 0, 1 and 2.
  const int leftmost = (*std::ranges::min_element(nodes, {}, &TrackLaneNode::WorkingLaneIndex))->WorkingLaneIndex;
  for (TrackLaneNode* node : nodes) {
    // Cleared for each node found, also for those beyond MAX_LANES, or the next walk would stop at
    // them.
    node->Visited = false;
    const int lane = node->WorkingLaneIndex - leftmost;
    if (lane < MAX_LANES) allTrackLaneNodesByLane[lane].push_back(node);
  }
}

// Remembers visits in the sets instead of in the nodes, which stay unchanged. Keys are relative to
// the first call's index and can be negative. A node reached under two different indexes is listed
// under both.
void TrackLaneFollower::CategorizeNodesByLane(TrackLaneNode* workingNode, int laneIndex,
                                              std::map<int, std::set<TrackLaneNode*>>& nodesByLane) {
  if (!workingNode || !nodesByLane[laneIndex].insert(workingNode).second) return;
  CategorizeNodesByLane(workingNode->Left, laneIndex - 1, nodesByLane);
  CategorizeNodesByLane(workingNode->Right, laneIndex + 1, nodesByLane);
  CategorizeNodesByLane(workingNode->Next, laneIndex, nodesByLane);
  CategorizeNodesByLane(workingNode->Previous, laneIndex, nodesByLane);
}

Vec3 TrackLaneFollower::GetNearestCenterLaneWorldPosition(bool centerLaneRefersToVisibleTrack) const {
  const Vec3 here = at_.Position;
  if (!centerLaneRefersToVisibleTrack) {
    const std::vector<const ITrackLane*> lanes = GetLanesLeftToRight();
    // With an even number of lanes this is the right one of the two in the middle: index 2 of 4.
    return lanes.empty() ? here : lanes[lanes.size() / 2]->FindPositionNearest(here);
  }
  if (!at_.Node) return here;
  NodesByLane nodesByLane;
  CategorizeNodesByLaneOptimized(*at_.Node, nodesByLane);
  // Stays at the follower's own position if no lane has a fitting pair of nodes.
  Vec3 nearest = here;
  float best = std::numeric_limits<float>::infinity();
  for (const std::vector<TrackLaneNode*>& lane : nodesByLane) {
    if (lane.empty()) continue;
    const TrackLaneNode& node =
        **std::ranges::min_element(lane, {}, [&](const TrackLaneNode* n) { return Distance(n->Position, here); });
    for (const TrackLaneNode* other : {node.Previous, node.Next}) {
      // The product is negative only if the two nodes lie in roughly opposite directions from
      // here. With nodes 4 metres behind and 6 ahead on one line it is -24, and the place between
      // them is used.
      if (!other || Dot(node.Position - here, other->Position - here) >= 0) continue;
      const Vec3 place = Project(node, *other, here);
      if (Distance(place, here) < best) best = Distance(place, here), nearest = place;
      break;
    }
  }
  return nearest;
}

}  // namespace Ostrel::Nembra::RunnerMode
