#include "game/track/lanes/serialized_track_lanes_2.h"

#include <limits>

#include "game/track/lanes/surface_spline.h"
#include "game/track/lanes/track_lanes.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

struct Node {
  const SurfaceSplinePoint* Point;
  const SurfaceSpline* Lane;
  int LineSegment = -1;  // index of the segment that begins at this point; -1 at the end of a lane
};

// The segment of another lane that begins nearest, at least 1 m to that side, and leads in the same direction. There is
// none (-1) if that lane ends at its nearest point and no other begins there.
int FindNeighbor(const std::vector<Node>& nodes, const Node& source, Vec3 side) {
  const Vec3 forward = source.Point->Forward(), aside = source.Point->Rotation * side;
  float best = std::numeric_limits<float>::infinity();
  int nearest = -1;
  for (const Node& node : nodes) {
    const Vec3 offset = node.Point->Position - source.Point->Position;
    if (node.Lane == source.Lane) continue;
    if (Dot(aside, offset) <= 0.99f || Dot(node.Point->Forward(), forward) < 0.7f) continue;
    const float distance = Dot(offset, offset) + (node.LineSegment < 0 ? 0.01f : 0);  // a lane that begins goes first
    if (distance >= best) continue;
    best = distance;
    nearest = node.LineSegment;
  }
  return nearest;
}

int GetAdjacentLineSegment(const std::vector<Node>& nodes, const Node& source, Vec3 side) {
  const SurfaceSplinePoint& point = *source.Point;
  const int named = side.x < 0 ? point.LeftId : point.RightId;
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
    if (last.ForwardIdx >= 0) continue;
    const Vec3 end = nodes[last.EndingPointIdx].Point->Position;
    for (const Node& node : nodes) {
      const bool beginsLane = node.Point == &node.Lane->SplinePoints().front();
      if (!beginsLane || node.LineSegment < 0 || node.Lane == nodes[last.EndingPointIdx].Lane) continue;
      if (!Approximately(node.Point->Position, end)) continue;
      last.ForwardIdx = node.LineSegment;
      segments[node.LineSegment].BackIdx = static_cast<int>(i);
    }
  }
}

}  // namespace

void SerializedTrackLanes2::ConvertTrackLanesToSerializedTrackLanes2(const TrackLanes& trackLanes) {
  *this = {};
  std::vector<Node> nodes;  // one for each point of the lanes, in the same order
  for (const SurfaceSpline& lane : trackLanes.SurfaceSplines()) {
    SerializedLane2& record = SerializedLanes.emplace_back();
    record.Interpolation = lane.Interpolation();
    record.TotalLength = lane.Length();
    const std::size_t count = lane.SplinePoints().size();
    for (std::size_t i = 0; i < count; ++i) {
      const SurfaceSplinePoint& point = lane.SplinePoints()[i];
      const auto [in, out] = lane.GetHandles(i);
      SerializedPoints.push_back({point.Position, point.Rotation, in, out});
      nodes.push_back({&point, &lane});
      if (i + 1 == count) break;
      const int index = static_cast<int>(SerializedLineSegments.size()), start = static_cast<int>(nodes.size()) - 1;
      nodes.back().LineSegment = index;
      record.LineSegmentsIdx.push_back(index);
      SerializedLineSegments.push_back({.StartingPointIdx = start,
                                        .EndingPointIdx = start + 1,
                                        .IsStartOfSpline = i == 0,
                                        .IsEndOfSpline = i + 2 == count,
                                        .LineSegmentLength = lane.GetDistance(i + 1) - lane.GetDistance(i),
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

}  // namespace Ostrel::Nembra::RunnerMode
