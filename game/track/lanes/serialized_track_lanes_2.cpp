/*
 * Flattens the drawn lanes of one stretch into tables of points, lanes and segments that refer to
 * each other by index. The conversion numbers the segments of all lanes first and only then looks
 * for neighbours and joins lanes end to start, because both may lead to a lane that comes later.
 * The static searches do similar work for lanes made of nodes. They rely on WorkingLaneIndex, so
 * AddToPositionToNodeDictionary has to number the nodes before them.
 */
#include "game/track/lanes/serialized_track_lanes_2.h"

#include <algorithm>
#include <limits>

#include "engine/errors/errors.h"
#include "game/track/lanes/drawn_lane.h"
#include "game/track/lanes/track_lanes.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

// Points into the drawn lanes, which must stay in place until the conversion ends.
struct Node {
  const DrawnLanePoint* Point;
  const DrawnLane* Lane;
  int LineSegment = -1;  // index of the segment that begins at this point; -1 at the end of a lane
};

// The segment of another lane that begins nearest, at least 1 m to that side, and leads in the same direction. There is
// none (-1) if that lane ends at its nearest point and no other begins there.
int FindNeighbor(const std::vector<Node>& nodes, const Node& source, Vec3 side) {
  // Both directions turn with the source point, so left and right stay correct where the road
  // bends.
  const Vec3 forward = source.Point->Forward(), aside = source.Point->Rotation * side;
  float best = std::numeric_limits<float>::infinity();
  int nearest = -1;
  for (const Node& node : nodes) {
    const Vec3 offset = node.Point->Position - source.Point->Position;
    if (node.Lane == source.Lane) continue;
    // 0.99 instead of 1 leaves room for rounding; 0.7 admits headings up to about 45 degrees
    // apart.
    if (Dot(aside, offset) <= 0.99f || Dot(node.Point->Forward(), forward) < 0.7f) continue;
    // Where one lane ends and another begins at the same place 2 m aside, the end counts as 4.01
    // and the beginning as 4, so their order in nodes does not matter.
    const float distance = Dot(offset, offset) + (node.LineSegment < 0 ? 0.01f : 0);  // a lane that begins goes first
    if (distance >= best) continue;
    best = distance;
    nearest = node.LineSegment;
  }
  return nearest;
}

int GetAdjacentLineSegment(const std::vector<Node>& nodes, const Node& source, Vec3 side) {
  const DrawnLanePoint& point = *source.Point;
  const int named = side.x < 0 ? point.LeftId : point.RightId;
  // A named point wins even over a forbidden side. Ids that are not set are -1 and must not match
  // each other. A name that no point carries falls through to the search by position.
  if (named >= 0) {
    for (const Node& node : nodes) {
      if (node.Point->Id == named) return node.LineSegment;
    }
  }
  const bool forbidden = side.x < 0 ? point.LeftNeighborForbidden : point.RightNeighborForbidden;
  return forbidden ? -1 : FindNeighbor(nodes, source, side);
}

// Where a lane ends at the start of another lane, it continues there.
void JoinLanes(std::vector<SerializedLineSegment2>& segments, const std::vector<Node>& nodes) {
  for (std::size_t i = 0; i < segments.size(); ++i) {
    SerializedLineSegment2& last = segments[i];
    // Within a lane the segments are linked already, so only the last segment of a lane gets past
    // this.
    if (last.ForwardIdx >= 0) continue;
    const Vec3 end = nodes[last.EndingPointIdx].Point->Position;
    for (const Node& node : nodes) {
      const bool beginsLane = node.Point == &node.Lane->SplinePoints().front();
      // A lane of one point has no segment to continue on, and a lane that ends at its own start
      // is not joined to itself.
      if (!beginsLane || node.LineSegment < 0 || node.Lane == nodes[last.EndingPointIdx].Lane) continue;
      if (!Approximately(node.Point->Position, end)) continue;
      // The search goes on after a match: if several lanes begin here, the last of them becomes
      // ForwardIdx, yet each of them gets this segment as BackIdx.
      last.ForwardIdx = node.LineSegment;
      segments[node.LineSegment].BackIdx = static_cast<int>(i);
    }
  }
}

}  // namespace

// Earlier results are dropped first, so converting again does not add to them.
void SerializedTrackLanes2::ConvertTrackLanesToSerializedTrackLanes2(const TrackLanes& trackLanes) {
  *this = {};
  std::vector<Node> nodes;  // one for each point of the lanes, in the same order
  for (const DrawnLane& lane : trackLanes.SurfaceSplines()) {
    SerializedLane2& record = SerializedLanes.emplace_back();
    record.Interpolation = lane.Interpolation();
    const std::size_t count = lane.SplinePoints().size();
    for (std::size_t i = 0; i < count; ++i) {
      const DrawnLanePoint& point = lane.SplinePoints()[i];
      const auto [in, out] = lane.GetHandles(i);
      SerializedPoints.push_back({point.Position, point.Rotation, lane.GetTangent(i), in, out});
      nodes.push_back({&point, &lane});
      if (i + 1 == count) break;
      // Lanes of 3 and 2 points give points 0 to 4 and the segments 0 (0 to 1), 1 (1 to 2) and 2
      // (3 to 4). EndingPointIdx names the point that the next round adds.
      const int index = static_cast<int>(SerializedLineSegments.size()), start = static_cast<int>(nodes.size()) - 1;
      nodes.back().LineSegment = index;
      const float length = lane.GetSegmentLength(i);
      record.TotalLength += length;
      record.LineSegmentsIdx.push_back(index);
      SerializedLineSegments.push_back({.StartingPointIdx = start,
                                        .EndingPointIdx = start + 1,
                                        .IsStartOfSpline = i == 0,
                                        .IsEndOfSpline = i + 2 == count,
                                        .LineSegmentLength = length,
                                        .Interpolation = lane.Interpolation(),
                                        .ForwardIdx = i + 2 < count ? index + 1 : -1,
                                        .BackIdx = i > 0 ? index - 1 : -1});
    }
  }

  for (SerializedLineSegment2& segment : SerializedLineSegments) {
    const Node& start = nodes[segment.StartingPointIdx];
    segment.LeftIdx = GetAdjacentLineSegment(nodes, start, -Right);
    segment.RightIdx = GetAdjacentLineSegment(nodes, start, Right);
  }

  JoinLanes(SerializedLineSegments, nodes);
}

// ---- searches for lanes with nodes ----

static bool IsToTheLeft(Vec3 direction) {
  if (Approximately(direction, -Right)) return true;
  if (Approximately(direction, Right)) return false;
  throw NotImplemented("Lanes have neighbours only to the left and to the right");
}

TrackLaneNode* SerializedTrackLanes2::GetLeftOrRight(const TrackLaneNode& startingNode, Vec3 direction) {
  return IsToTheLeft(direction) ? startingNode.Left : startingNode.Right;
}

bool SerializedTrackLanes2::GetForbidden(const TrackLaneNode& startingNode, Vec3 direction) {
  return IsToTheLeft(direction) ? startingNode.LeftNeighborForbidden : startingNode.RightNeighborForbidden;
}

int SerializedTrackLanes2::GetWorkingLaneIndex(const TrackLaneNode& startingNode, Vec3 direction) {
  const TrackLaneNode* const neighbor = GetLeftOrRight(startingNode, direction);
  return neighbor ? neighbor->WorkingLaneIndex : -1;
}

int SerializedTrackLanes2::GetAdjacentLineSegmentIndexForNode(const TrackLaneNode& node, LineSegments segments,
                                                              Nodes allNodes, Vec3 direction) {
  int beside = GetWorkingLaneIndex(node, direction);
  // A linked neighbour counts even on a forbidden side; the flag only stops the search by
  // position.
  if (beside < 0 && !GetForbidden(node, direction)) beside = FindNeighborNodeIndex(node, allNodes, direction);
  return FindLineSegmentIndexWithStartingNodeIndex(segments, beside);
}

int SerializedTrackLanes2::FindNeighborNodeIndex(const TrackLaneNode& sourceNode, Nodes allNodes, Vec3 direction) {
  constexpr float LeastStepAside = 0.99f;  // metres
  float best = std::numeric_limits<float>::infinity();
  int nearest = -1;
  for (const TrackLaneNode* node : allNodes) {
    const Vec3 offset = node->Position - sourceNode.Position;
    // Unlike in FindNeighbor, the direction is not turned with the node. The source node needs no
    // check of its own: its offset is 0 and fails the least step aside.
    if (Dot(direction, offset) <= LeastStepAside || Dot(offset, offset) >= best) continue;
    best = Dot(offset, offset);
    nearest = node->WorkingLaneIndex;
  }
  return nearest;
}

static int IndexOfSegment(SerializedTrackLanes2::LineSegments segments, int SerializedLineSegment2::*end, int point) {
  const auto found = std::ranges::find(segments, point, end);
  // A negative point means that an earlier search found nothing, and this passes it on as -1. Of
  // several segments with the same point the first is taken.
  return point < 0 || found == segments.end() ? -1 : static_cast<int>(found - segments.begin());
}

int SerializedTrackLanes2::FindLineSegmentIndexWithStartingNodeIndex(LineSegments segments, int startingPointIdx) {
  return IndexOfSegment(segments, &SerializedLineSegment2::StartingPointIdx, startingPointIdx);
}

int SerializedTrackLanes2::FindLineSegmentIndexWithEndingNodeIndex(LineSegments segments, int endingPointIdx) {
  return IndexOfSegment(segments, &SerializedLineSegment2::EndingPointIdx, endingPointIdx);
}

int SerializedTrackLanes2::FindLineSegmentStartingWithNode(const TrackLaneNode* nodeToLookFor, LineSegments segments) {
  return nodeToLookFor ? FindLineSegmentIndexWithStartingNodeIndex(segments, nodeToLookFor->WorkingLaneIndex) : -1;
}

void SerializedTrackLanes2::AddToPositionToNodeDictionary(NumberOfPosition& numbers, TrackLaneNode* node,
                                                          int& workingLaneIndex) {
  if (!node) return;
  // try_emplace inserts only at a new position, and coordinates must match exactly. With
  // workingLaneIndex at 3, a new place gets 3 and the counter goes to 4; a second node there gets
  // 3 too.
  const auto [entry, isNew] =
      numbers.try_emplace({node->Position.x, node->Position.y, node->Position.z}, workingLaneIndex);
  if (isNew) ++workingLaneIndex;
  node->WorkingLaneIndex = entry->second;
}

std::optional<TrackLanePosition> SerializedTrackLanes2::FindTrackLanePositionClosestTo(
    std::span<const ITrackLane* const> lanes, Vec3 position, const ITrackLane* laneToIgnore,
    PathInterpolation interpolation) {
  std::optional<TrackLanePosition> closest;
  float best = std::numeric_limits<float>::infinity();
  for (const ITrackLane* lane : lanes) {
    if (lane == laneToIgnore) continue;
    if (interpolation != PathInterpolation::NotSet && lane->Interpolation() != interpolation) continue;
    const TrackLanePosition found = lane->FindTrackLanePositionNearest(position);
    const Vec3 offset = found.Position - position;
    // Squared distances are enough to compare. On a tie the earlier lane stays, and if no lane
    // passes the filters the result is empty.
    if (Dot(offset, offset) >= best) continue;
    best = Dot(offset, offset);
    closest = found;
  }
  return closest;
}

}  // namespace Ostrel::Nembra::RunnerMode
