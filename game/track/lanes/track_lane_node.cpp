/*
 * Turns the links between lane nodes into ids for storing, and ids back into links. Restoring
 * takes two steps: the nodes are first created with their ids and paired with their stored form,
 * then FillFrom looks up the links of each among the pairs. Position and direction are fixed at
 * creation, so FillFrom leaves them alone.
 */
#include "game/track/lanes/track_lane_node.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::RunnerMode {

SerializableTrackLaneNode SerializableTrackLaneNode::CreateForNodeInCollection(
    std::span<const TrackLaneNode* const> nodes, const TrackLaneNode& node, int laneIndex) {
  // A missing link must be caught here, because GetIdForNode throws on null.
  const auto idOf = [&](const TrackLaneNode* linked) { return linked ? GetIdForNode(nodes, linked) : -1; };
  return {.Position = node.Position,
          .Forward = node.Forward,
          .Id = node.Id,
          .LaneIndex = laneIndex,
          .LeftId = idOf(node.Left),
          .NextId = idOf(node.Next),
          .PreviousId = idOf(node.Previous),
          .RightId = idOf(node.Right),
          .ConnectedToId = idOf(node.ConnectedTo),
          .RightNeighborForbidden = node.RightNeighborForbidden,
          .LeftNeighborForbidden = node.LeftNeighborForbidden};
}

int SerializableTrackLaneNode::GetIdForNode(std::span<const TrackLaneNode* const> nodes,
                                            const TrackLaneNode* nodeToFind) {
  if (!nodeToFind) throw NullArgument("There is no node to find", "nodeToFind");
  // Nodes are matched by id, not by address, so ids must be unique within the collection.
  if (std::ranges::find(nodes, nodeToFind->Id, &TrackLaneNode::Id) != nodes.end()) return nodeToFind->Id;
  throw InvalidOperation(
      Format("Trying to {0} for node with Id {1}, but no node with that Id could be found in the "
             "supplied collection. Did you pass in the full collection of nodes in the graph?",
             "GetIdForNode", nodeToFind->Id));
}

TrackLaneNode* TrackLaneNode::FindNodeWithId(const Pairs& nodesToSearch, int id) {
  // Without this, a link of -1 would find any node whose own id is still -1.
  if (id <= 0) return nullptr;
  const auto found = std::ranges::find(nodesToSearch, id, [](const auto& pair) { return pair.second->Id; });
  return found == nodesToSearch.end() ? nullptr : found->second;
}

void TrackLaneNode::FillFrom(const SerializableTrackLaneNode& fromNode, const Pairs& nodePairs) {
  // An id that is not among the pairs gives null without an error, unlike in GetIdForNode.
  // Previous links set by the constructor are overwritten.
  Next = FindNodeWithId(nodePairs, fromNode.NextId);
  Previous = FindNodeWithId(nodePairs, fromNode.PreviousId);
  Left = FindNodeWithId(nodePairs, fromNode.LeftId);
  Right = FindNodeWithId(nodePairs, fromNode.RightId);
  ConnectedTo = FindNodeWithId(nodePairs, fromNode.ConnectedToId);
  RightNeighborForbidden = fromNode.RightNeighborForbidden;
  LeftNeighborForbidden = fromNode.LeftNeighborForbidden;
}

}  // namespace Ostrel::Nembra::RunnerMode
