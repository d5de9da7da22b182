#pragma once
#include <array>
#include <map>
#include <optional>
#include <span>
#include <vector>

#include "game/track/lanes/track_lane_node.h"

namespace Ostrel::Nembra::RunnerMode {

class TrackLanes;

// Positions and handles are metres in the stretch; handles are relative to their point.
struct SerializedSurfaceSplinePoint2 {
  Vec3 LocalSpacePosition{0};
  Quat LocalSpaceOrientation{1, 0, 0, 0};
  Vec3 Tangent{0};  // running direction; not read by runs
  Vec3 HandleIn{0}, HandleOut{0};
};

// A segment of a lane between two points. Neighbours are indices of other segments, -1 for none.
struct SerializedLineSegment2 {
  int StartingPointIdx = 0, EndingPointIdx = 0;
  bool IsStartOfSpline = false, IsEndOfSpline = false;  // the first and the last segment of a lane
  float LineSegmentLength = 0;  // metres along the curve
  PathInterpolation Interpolation = PathInterpolation::Linear;
  int LeftIdx = -1, RightIdx = -1, ForwardIdx = -1, BackIdx = -1;
  int UpIdx = -1, DownIdx = -1;  // no stretch has lanes above each other
};

struct SerializedLane2 {
  PathInterpolation Interpolation = PathInterpolation::Linear;
  std::vector<int> LineSegmentsIdx;  // in running direction
  float TotalLength = 0;  // metres
};

// The lanes of one stretch, ready to be joined to the road's.
class SerializedTrackLanes2 {
 public:
  void ConvertTrackLanesToSerializedTrackLanes2(const TrackLanes& trackLanes);

  // ---- searches for lanes with nodes, whose WorkingLaneIndex is the index of their point; -1: not found ----
  using Nodes = std::span<const TrackLaneNode* const>;
  using LineSegments = std::span<const SerializedLineSegment2>;
  // The segment that begins beside a node. Directions are (-1, 0, 0) and (1, 0, 0); others throw NotImplemented.
  static int GetAdjacentLineSegmentIndexForNode(const TrackLaneNode& node, LineSegments segments, Nodes allNodes,
                                                Vec3 direction);
  static int GetAdjacentLineSegmentForStartingNode(const TrackLaneNode& node, LineSegments segments, Nodes allNodes,
                                                   Vec3 direction) {
    return GetAdjacentLineSegmentIndexForNode(node, segments, allNodes, direction);
  }
  static int GetWorkingLaneIndex(const TrackLaneNode& startingNode, Vec3 direction);
  static bool GetForbidden(const TrackLaneNode& startingNode, Vec3 direction);
  static TrackLaneNode* GetLeftOrRight(const TrackLaneNode& startingNode, Vec3 direction);
  static int FindNeighborNodeIndex(const TrackLaneNode& sourceNode, Nodes allNodes, Vec3 direction);
  static int FindLineSegmentIndexWithStartingNodeIndex(LineSegments segments, int startingPointIdx);
  static int FindLineSegmentIndexWithEndingNodeIndex(LineSegments segments, int endingPointIdx);
  static int FindLineSegmentStartingWithNode(const TrackLaneNode* nodeToLookFor, LineSegments segments);
  // Numbers the node by its position: nodes at the same place get the same number.
  using NumberOfPosition = std::map<std::array<float, 3>, int>;
  static void AddToPositionToNodeDictionary(NumberOfPosition& numbers, TrackLaneNode* node, int& workingLaneIndex);
  // The closest lane position, of lanes with that interpolation unless it is NotSet.
  static std::optional<TrackLanePosition> FindTrackLanePositionClosestTo(std::span<const ITrackLane* const> lanes,
                                                                         Vec3 position, const ITrackLane* laneToIgnore,
                                                                         PathInterpolation interpolation);

  std::vector<SerializedSurfaceSplinePoint2> SerializedPoints;
  std::vector<SerializedLane2> SerializedLanes;
  std::vector<SerializedLineSegment2> SerializedLineSegments;
};

}  // namespace Ostrel::Nembra::RunnerMode
