/*
 * Turns drawn lanes into linked, editable ones, finds which nodes lie beside each other, and
 * copies lanes from one set into another. Construction goes from drawn points to stored nodes with
 * ids, from these to live nodes with pointers, and after the neighbour search back to stored
 * nodes. Lanes_ lists the current lanes as plain pointers, while everMade_ owns the lanes handed
 * to Keep, so one that drops out of Lanes_ stays alive for the nodes that still refer to it. Edits
 * that add lanes must be followed by UpdateLaneNeighborRelationships.
 */
#include "game/track/spline/track_lanes.h"

#include <algorithm>

#include "game/track/lanes/serialized_track_lanes_2.h"

namespace Ostrel::Nembra::RunnerMode::Track::Spline {
namespace {

// One node for each point of the drawn lanes. Ids begin at 1.
std::vector<SerializableTrackLaneNode> NodesOf(const std::vector<DrawnLane>& lanes) {
  struct Point {
    const DrawnLanePoint* Drawn;
    bool BeginsLane;
  };
  // Runs parallel to `nodes`: entry i of both belongs to id i + 1.
  std::vector<Point> points;
  std::vector<SerializableTrackLaneNode> nodes;
  for (std::size_t lane = 0; lane < lanes.size(); ++lane) {
    const std::vector<DrawnLanePoint>& drawn = lanes[lane].SplinePoints();
    for (std::size_t i = 0; i < drawn.size(); ++i) {
      points.push_back({&drawn[i], i == 0});
      // The size after the push is the id. Lanes of three and two points get the ids 1 to 3 and 4
      // to 5; node 3 has no NextId and node 4 no PreviousId, so lanes are not chained here.
      const int id = static_cast<int>(points.size());
      nodes.push_back({.Position = drawn[i].Position,
                       .Forward = drawn[i].Forward(),
                       .Id = id,
                       .LaneIndex = static_cast<int>(lane),
                       .NextId = i + 1 < drawn.size() ? id + 1 : -1,
                       .PreviousId = i > 0 ? id - 1 : -1,
                       .RightNeighborForbidden = drawn[i].RightNeighborForbidden,
                       .LeftNeighborForbidden = drawn[i].LeftNeighborForbidden});
    }
  }
  // Gives the new id of the first point that fits, or -1 if there is none.
  const auto idOf = [&](auto isIt) {
    const auto found = std::ranges::find_if(points, isIt);
    return found == points.end() ? -1 : static_cast<int>(found - points.begin()) + 1;
  };
  // Runs after the first loop because a neighbour or a connected lane may come later in the list,
  // and its new id is known only once its point has been added.
  for (std::size_t i = 0; i < nodes.size(); ++i) {
    const DrawnLanePoint& drawn = *points[i].Drawn;
    const auto named = [&](int id) {
      // Drawn ids are the drawing's own numbering and have to be translated. If the drawn id 40
      // belongs to the fifth point, the result is 5.
      return id < 0 ? -1 : idOf([=](const Point& point) { return point.Drawn->Id == id; });
    };
    nodes[i].LeftId = named(drawn.LeftId);
    nodes[i].RightId = named(drawn.RightId);
    // Only the last node of a lane goes on to the connection, which leads to a lane that begins at
    // the same position.
    if (nodes[i].NextId >= 0) continue;
    nodes[i].ConnectedToId = idOf(
        [&](const Point& point) { return point.BeginsLane && Approximately(point.Drawn->Position, drawn.Position); });
  }
  return nodes;
}

}  // namespace

TrackLanes::TrackLanes(const RunnerMode::TrackLanes& drawn) : RunnerMode::TrackLanes(drawn) {
  // Makes one spline for each drawn lane in the same order, because LaneIndex is used as an index
  // into LaneSplines_.
  for (const DrawnLane& lane : drawn.SurfaceSplines()) {
    auto spline = std::make_shared<SurfaceSpline>(lane.Interpolation(), nullptr);
    for (const DrawnLanePoint& point : lane.SplinePoints()) spline->Add(point.Position, point.Rotation, false);
    LaneSplines_.push_back(std::move(spline));
  }
  SerializedLaneNodes_ = NodesOf(drawn.SurfaceSplines());
  DeserializeTrackLaneNodesIntoLanes(nullptr);
  UpdateLaneNeighborRelationships();

  std::vector<const TrackLaneNode*> nodes;
  for (const ITrackLane* lane : Lanes_) nodes.insert(nodes.end(), lane->Nodes().begin(), lane->Nodes().end());
  // Stores the nodes again, now with the neighbours that the search has added. The live nodes were
  // gathered lane by lane, which is the order NodesOf used, so index i still means the same node
  // and its LaneIndex can be kept.
  for (std::size_t i = 0; i < nodes.size(); ++i) {
    SerializedLaneNodes_[i] =
        SerializableTrackLaneNode::CreateForNodeInCollection(nodes, *nodes[i], SerializedLaneNodes_[i].LaneIndex);
  }
}

ITrackLane& TrackLanes::Keep(std::unique_ptr<ITrackLane> lane) { return *everMade_.emplace_back(std::move(lane)); }

// Works in two passes: all nodes are made first, and only then does FillFrom get the full list of
// pairs, so that a node can refer to one in a later lane. Each stored LaneIndex must be an index
// into LaneSplines_.
void TrackLanes::DeserializeTrackLaneNodesIntoLanes(Ref<SceneObject> splineRoot) {
  Root_ = splineRoot;
  TrackLaneNode::Pairs pairs;
  std::vector<std::vector<std::unique_ptr<TrackLaneNode>>> nodesOfLane(LaneSplines_.size());
  for (const SerializableTrackLaneNode& stored : SerializedLaneNodes_) {
    auto node = std::make_unique<TrackLaneNode>(stored.Position, stored.Forward, nullptr, nullptr);
    node->Id = stored.Id;
    pairs.emplace_back(stored, node.get());
    // Moves the ownership only; the pointer held in `pairs` stays valid. The order of the stored
    // nodes becomes the order in the lane.
    nodesOfLane[stored.LaneIndex].push_back(std::move(node));
  }
  for (const auto& [stored, node] : pairs) node->FillFrom(stored, pairs);

  Lanes_.clear();
  for (std::size_t i = 0; i < LaneSplines_.size(); ++i) {
    LaneSplines_[i]->SetParent(splineRoot);
    // The lane's constructor sets each node's Lane, which was null until now, and the lane shares
    // its spline with LaneSplines_.
    Lanes_.push_back(&Keep(std::make_unique<SurfaceSplineTrackLane>(LaneSplines_[i], std::move(nodesOfLane[i]))));
  }
}

// ---- lanes beside each other ----

std::optional<TrackLanePosition> TrackLanes::FindTrackLanePositionClosestTo(Vec3 position,
                                                                            const ITrackLane* laneToIgnore,
                                                                            PathInterpolation interpolation) const {
  return SerializedTrackLanes2::FindTrackLanePositionClosestTo(Lanes_, position, laneToIgnore, interpolation);
}

const ITrackLane* TrackLanes::FindLaneClosestTo(Vec3 position, const ITrackLane* laneToIgnore) const {
  const auto closest = FindTrackLanePositionClosestTo(position, laneToIgnore);
  return closest ? closest->Lane : nullptr;
}

TrackLaneNode* TrackLanes::FindNeighboringNode(const TrackLaneNode& sourceNode, Vec3 direction) const {
  constexpr float NudgeDistance = 1.5f, MaximumSquared = 9.95f;  // metres: lanes are 3 apart
  // The search starts half a lane to the side, so that the lane there is the nearest: it is 1.5 m
  // away, while one on the other side is 4.5 m away. The node's own lane is left out, as it would
  // be just as near.
  const auto found = FindTrackLanePositionClosestTo(sourceNode.Position + direction * NudgeDistance, sourceNode.Lane,
                                                    sourceNode.Lane->Interpolation());
  if (!found) return nullptr;
  const Vec3 way{found->Position.x - sourceNode.Position.x, 0, found->Position.z - sourceNode.Position.z};
  // Height is ignored. A place 3 m straight aside gives 9 and passes. One that is also 0.5 m ahead
  // gives 9.25, but its direction gives only 0.986, so it is refused.
  if (Dot(way, way) >= MaximumSquared || Dot(direction, Normalized(way)) <= 0.99f) return nullptr;
  const bool isEndOfLane = Approximately({found->Position.x, 0, found->Position.z}, found->Lane->EndOfLane());
  return isEndOfLane ? nullptr : found->PreviousNode;
}

void TrackLanes::UpdateLaneNeighborRelationships() {
  for (const ITrackLane* lane : Lanes_) {
    for (TrackLaneNode* node : lane->Nodes()) {
      // The last node is passed over but keeps its flag, so it is analysed in a later call if the
      // lane has grown beyond it by then.
      if (!node->NeedsNeighborAnalysis || node == lane->Nodes().back()) continue;
      const Quat rotation = (Root_ ? Root_->Rotation() : NoRotation) * LookRotation(node->Forward);
      // Fills empty sides only, so neighbours that were stored or found before are kept. The link
      // is set on this node alone; the other node gets its own turn.
      if (!node->Left && !node->LeftNeighborForbidden) node->Left = FindNeighboringNode(*node, rotation * -Right);
      if (!node->Right && !node->RightNeighborForbidden) node->Right = FindNeighboringNode(*node, rotation * Right);
      // Cleared even if nothing was found, so later calls skip this node.
      node->NeedsNeighborAnalysis = false;
    }
  }
}

// ---- editing ----

void TrackLanes::RemoveNodesFromLanes(const std::vector<TrackLaneNode*>& nodes) {
  for (TrackLaneNode* node : nodes) node->Lane->RemoveNode(*node);
  // Emptied lanes are dropped only after all the nodes are gone, since several of them may come
  // from one lane.
  std::erase_if(Lanes_, [](const ITrackLane* lane) { return lane->IsEmpty(); });
  LanesWereShortened();
}

// Connections are made in a second loop because a lane may lead to one that is cloned later. If
// `clonedLanes` already holds two lanes and the first lane here leads to the third, the last node
// of clone 2 is connected to the first node of clone 4. A lane that leads to none of Lanes_ stays
// unconnected.
void TrackLanes::CloneLanes(std::vector<std::unique_ptr<ITrackLane>>& clonedLanes, SceneObject* root) const {
  const std::size_t first = clonedLanes.size();
  for (const ITrackLane* lane : Lanes_) clonedLanes.push_back(lane->CloneIntoNewParent(root));
  for (std::size_t i = 0; i < Lanes_.size(); ++i) {
    const auto next = std::ranges::find(Lanes_, Lanes_[i]->GetLaneConnectedTo());
    if (next == Lanes_.end()) continue;
    clonedLanes[first + i]->Nodes().back()->ConnectedTo =
        clonedLanes[first + static_cast<std::size_t>(next - Lanes_.begin())]->Nodes().front();
  }
}

// Each copy takes one of three ways: it is kept apart if it touches no lane, merged if it touches
// one with the same interpolation, or else connected as a lane of its own. The result lists the
// nodes that were added; a first node that merely repeats the end of the touched lane is not among
// them.
std::vector<TrackLaneNode*> TrackLanes::FuseInLaneCopies(const TrackLanes& otherLanes) {
  std::vector<std::unique_ptr<ITrackLane>> clones;
  otherLanes.CloneLanes(clones, Root_.Get());
  std::vector<TrackLaneNode*> added;
  std::vector<ITrackLane*> apart;  // they come last, so that copies are never appended to each other
  const auto place = [&](ITrackLane& lane) {
    Lanes_.push_back(&lane);
    added.insert(added.end(), lane.Nodes().begin(), lane.Nodes().end());
  };
  for (auto& made : clones) {
    // Ownership goes to everMade_ at once. The reference stays valid while that list grows,
    // because the lanes themselves do not move.
    ITrackLane& clone = Keep(std::move(made));
    const auto touching =
        std::ranges::find_if(Lanes_, [&](const ITrackLane* lane) { return lane->CanAppend(clone.StartOfLane()); });
    if (touching == Lanes_.end()) {
      apart.push_back(&clone);
    } else if ((*touching)->IsUsingSameInterpolation(clone)) {
      (*touching)->Append(clone, &added);
      (*touching)->Nodes().back()->ConnectedTo = clone.Nodes().back()->ConnectedTo;
      // Has to come after the copy's last connection was read, since Remove empties its list of
      // nodes.
      clone.Remove();
    } else {
      (*touching)->Nodes().back()->ConnectedTo = clone.Nodes().front();
      place(clone);
    }
  }
  for (ITrackLane* lane : apart) place(*lane);
  // Runs once all copies are in Lanes_, so that they can also become neighbours of each other.
  UpdateLaneNeighborRelationships();
  return added;
}

}  // namespace Ostrel::Nembra::RunnerMode::Track::Spline
