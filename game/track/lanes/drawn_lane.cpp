/*
 * Derives handles, segment lengths and running directions from the points of a designed lane.
 * Lengths and directions are both read from the samples of a segment, so they describe the same
 * chain of chords. Nothing is kept between calls, so a change of the points shows at once.
 */
#include "game/track/lanes/drawn_lane.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

constexpr float SamplesPerMeter = 1.96f;

}  // namespace

void DrawnLanePoint::Describe(TypeBuilder<DrawnLanePoint>& type) {
  type.Field("Position", &DrawnLanePoint::Position)
      .Field("Rotation", &DrawnLanePoint::Rotation)
      .Field("Id", &DrawnLanePoint::Id)
      .Field("LeftId", &DrawnLanePoint::LeftId)
      .Field("RightId", &DrawnLanePoint::RightId)
      .Field("LeftNeighborForbidden", &DrawnLanePoint::LeftNeighborForbidden)
      .Field("RightNeighborForbidden", &DrawnLanePoint::RightNeighborForbidden);
}

void DrawnLane::Describe(TypeBuilder<DrawnLane>& type) {
  type.Field("Interpolation", &DrawnLane::Interpolation_).Field("SplinePoints", &DrawnLane::SplinePoints_);
}

// The end points lack a neighbour on one side and so get no handles. HandlesBetween takes both
// neighbours as offsets from the point.
BezierHandles DrawnLane::GetHandles(std::size_t point) const {
  if (point == 0 || point + 1 >= SplinePoints_.size()) return {};
  const Vec3 here = SplinePoints_[point].Position;
  return HandlesBetween(SplinePoints_[point - 1].Position - here, SplinePoints_[point + 1].Position - here);
}

// From the point to the next one; curves in steps of half a metre.
std::vector<Vec3> DrawnLane::Samples(std::size_t point) const {
  const Vec3 start = SplinePoints_[point].Position, end = SplinePoints_[point + 1].Position;
  std::vector<Vec3> samples{start};
  if (Interpolation_ == PathInterpolation::Bezier) {
    const Vec3 startHandle = start + GetHandles(point).Out, endHandle = end + GetHandles(point + 1).In;
    // 3 m between the points give 5.88, cut to 5, plus 1: 6 steps. Points closer than about 0.51 m
    // get 1 step, so only the two ends.
    const int steps = static_cast<int>(SamplesPerMeter * Distance(start, end)) + 1;
    for (int k = 1; k < steps; ++k) {
      const float t = static_cast<float>(k) / static_cast<float>(steps);
      samples.push_back(CubicBezier(start, startHandle, endHandle, end, t));
    }
  }
  samples.push_back(end);
  return samples;
}

float DrawnLane::GetSegmentLength(std::size_t point) const {
  float length = 0;
  const std::vector<Vec3> samples = Samples(point);
  for (std::size_t i = 1; i < samples.size(); ++i) length += Distance(samples[i - 1], samples[i]);
  return length;
}

// The last point begins no segment, so it takes the last chord of the segment before it; other
// points take the first chord of their own.
Vec3 DrawnLane::GetTangent(std::size_t point) const {
  if (SplinePoints_.size() < 2) return SplinePoints_.front().Forward();
  const bool isLast = point + 1 == SplinePoints_.size();
  const std::vector<Vec3> samples = Samples(isLast ? point - 1 : point);
  return Normalized(isLast ? samples.back() - samples.end()[-2] : samples[1] - samples[0]);
}

}  // namespace Ostrel::Nembra::RunnerMode
