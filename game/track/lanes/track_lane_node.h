#pragma once
#include <span>
#include <string_view>
#include <utility>
#include <vector>

#include "game/track/lanes/track_lane.h"

namespace Ostrel::Nembra::RunnerMode {

struct IPathControlPoint {
  Vec3 Position{0};  // metres
  Vec3 Forward{0, 0, 1};  // running direction
  bool Irremovable = false;
};

// A piece of path from which lanes are built or lengthened.
class IPath {
 public:
  struct NodeData {
    bool RightNeighborForbidden = false, LeftNeighborForbidden = false;
  };

  virtual ~IPath() = default;
  virtual RunnerMode::PathInterpolation PathInterpolation() const = 0;
  virtual const std::vector<IPathControlPoint>& ControlPoints() const = 0;
  virtual const std::vector<NodeData>& Nodes() const = 0;  // one for each control point, or none at all
};

// A node as stored: its links are ids of other nodes, -1 for none.
struct SerializableTrackLaneNode {
  Vec3 Position{0}, Forward{0, 0, 1};
  int Id = -1;
  int LaneIndex = 0;
  int LeftId = -1, NextId = -1, PreviousId = -1, RightId = -1, ConnectedToId = -1;
  bool RightNeighborForbidden = false, LeftNeighborForbidden = false;

  // `nodes` are all that `node` may link to. Throws InvalidOperation if a linked node is not among them.
  static SerializableTrackLaneNode CreateForNodeInCollection(std::span<const TrackLaneNode* const> nodes,
                                                             const TrackLaneNode& node, int laneIndex);
  static int GetIdForNode(std::span<const TrackLaneNode* const> nodes, const TrackLaneNode* nodeToFind);
};

// A control point of an editable lane, with its links along the lane and to the lanes beside it.
struct TrackLaneNode {
  using Pairs = std::vector<std::pair<SerializableTrackLaneNode, TrackLaneNode*>>;

  TrackLaneNode(Vec3 position, Vec3 forward, TrackLaneNode* previous, ITrackLane* lane)
      : Lane(lane), Position(position), Forward(forward), Previous(previous) {}
  void FillFrom(const SerializableTrackLaneNode& fromNode, const Pairs& nodePairs);  // links and prohibitions
  static TrackLaneNode* FindNodeWithId(const Pairs& nodesToSearch, int id);  // null for ids of 0 or below

  ITrackLane* Lane;
  int Id = -1;
  const Vec3 Position, Forward;  // relative to the root of the lanes
  TrackLaneNode *Next = nullptr, *Left = nullptr, *Right = nullptr, *Previous;
  TrackLaneNode* ConnectedTo = nullptr;  // of a lane's last node: the first node of the lane in which it continues
  bool NeedsNeighborAnalysis = true;
  bool RightNeighborForbidden = false, LeftNeighborForbidden = false;
  bool Irremovable = false;
  bool Visited = false;  // this and WorkingLaneIndex belong to the function that sorts or converts the nodes
  int WorkingLaneIndex = 0;
};

struct TrackLanePosition {
  const ITrackLane* Lane = nullptr;
  Vec3 Position{0};
  TrackLaneNode* PreviousNode = nullptr;  // the last node at or before the position
};

}  // namespace Ostrel::Nembra::RunnerMode
