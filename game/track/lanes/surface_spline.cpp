/*
 * Measures a lane as a chain of chords, so that a distance along it can be turned into a position
 * and a position into a distance or a running direction. Samples builds the chain when it is first
 * needed and keeps it, with the distance from the start at each sample; the measurements read it
 * from there. Once it is built, a change of the points no longer shows.
 */
#include "game/track/lanes/surface_spline.h"

#include <algorithm>
#include <limits>

#include "game/track/lanes/cubic_bezier.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

// A quarter circle of radius 1 has a chord of 1.414 and Bézier handles of about 0.552, which is
// 0.39 of the chord.
constexpr float HandleShare = 0.39f;  // of the distance to the next point; makes a quarter turn look round
constexpr float SamplesPerMeter = 1.96f;

}  // namespace

void SurfaceSplinePoint::Describe(TypeBuilder<SurfaceSplinePoint>& type) {
  type.Field("Position", &SurfaceSplinePoint::Position)
      .Field("Rotation", &SurfaceSplinePoint::Rotation)
      .Field("Id", &SurfaceSplinePoint::Id)
      .Field("LeftId", &SurfaceSplinePoint::LeftId)
      .Field("RightId", &SurfaceSplinePoint::RightId)
      .Field("LeftNeighborForbidden", &SurfaceSplinePoint::LeftNeighborForbidden)
      .Field("RightNeighborForbidden", &SurfaceSplinePoint::RightNeighborForbidden);
}

void SurfaceSpline::Describe(TypeBuilder<SurfaceSpline>& type) {
  type.Field("Interpolation", &SurfaceSpline::Interpolation_).Field("SplinePoints", &SurfaceSpline::SplinePoints_);
}

// The handles of a curve run along its tangent. The first and the last point have none.
SurfaceSpline::Handles SurfaceSpline::GetHandles(std::size_t point) const {
  if (point == 0 || point + 1 >= SplinePoints_.size()) return {};
  const Vec3 here = SplinePoints_[point].Position;
  const Vec3 back = SplinePoints_[point - 1].Position - here, on = SplinePoints_[point + 1].Position - here;
  const float toPrevious = engine::Length(back), toNext = engine::Length(on);
  if (toPrevious == 0 || toNext == 0) return {};
  // Scaling the next offset to the length of the previous one lets both sides count equally: from
  // (0, 0, -2) and (4, 0, 0) comes (2, 0, 2), a heading of 45 degrees. The lengths of the handles
  // still follow their own sides, here 0.78 and 1.56.
  const Vec3 direction = Normalized(on * (toPrevious / toNext) - back);
  return {direction * (-toPrevious * HandleShare), direction * (toNext * HandleShare)};
}

const std::vector<SurfaceSpline::Sample>& SurfaceSpline::Samples() const {
  if (!samples_.empty() || SplinePoints_.empty()) return samples_;
  samples_.push_back({SplinePoints_.front().Position, 0});
  sampleOfPoint_.push_back(0);
  for (std::size_t i = 0; i + 1 < SplinePoints_.size(); ++i) {
    const Vec3 start = SplinePoints_[i].Position, end = SplinePoints_[i + 1].Position;
    const bool curved = Interpolation_ == PathInterpolation::Bezier;
    const int steps = curved ? static_cast<int>(SamplesPerMeter * Distance(start, end)) + 1 : 1;
    for (int k = 1; k <= steps; ++k) {
      // The last step takes the point itself, so rounding on the curve cannot leave a gap.
      const Vec3 position = k == steps ? end
                                       : CubicBezier(start, start + GetHandles(i).Out, end + GetHandles(i + 1).In, end,
                                                     static_cast<float>(k) / static_cast<float>(steps));
      samples_.push_back({position, samples_.back().Distance + Distance(samples_.back().Position, position)});
    }
    sampleOfPoint_.push_back(samples_.size() - 1);
  }
  return samples_;
}

float SurfaceSpline::Length() const { return Samples().empty() ? 0 : samples_.back().Distance; }

// The left side of a subscript is evaluated first, so Samples() has filled sampleOfPoint_ before
// it is read.
float SurfaceSpline::GetDistance(std::size_t point) const { return Samples()[sampleOfPoint_[point]].Distance; }

// Needs at least two samples, already built. The limits make sure that another sample follows the
// result: with distances 0, 0.5 and 1, a distance of 0.7 gives index 1, and 5 gives 1 as well, not
// 2.
std::size_t SurfaceSpline::SampleBefore(float distance) const {
  const auto after = std::ranges::upper_bound(samples_, distance, {}, &Sample::Distance);
  return std::clamp<std::ptrdiff_t>(after - samples_.begin() - 1, 0, std::ssize(samples_) - 2);
}

Vec3 SurfaceSpline::FindPosition(float distanceDownPath) const {
  if (Samples().size() < 2) return IsEmpty() ? Zero : StartOfLane();
  const Sample* sample = &samples_[SampleBefore(distanceDownPath)];
  const float t = InverseLerp(sample->Distance, sample[1].Distance, distanceDownPath);
  return Lerp(sample->Position, sample[1].Position, t);
}

Vec3 SurfaceSpline::GetTangentAtPosition(Vec3 position) const {
  if (Samples().size() < 2) return IsEmpty() ? engine::Forward : SplinePoints_.front().Forward();
  // Exactly at a joint this takes the chord that follows, at the end of the lane the last one.
  const Sample* const sample = &samples_[SampleBefore(FindDistanceNearest(position))];
  return Normalized(sample[1].Position - sample->Position);
}

float SurfaceSpline::FindDistanceNearest(Vec3 position) const {
  float best = std::numeric_limits<float>::infinity(), nearest = 0;
  for (std::size_t i = 0; i + 1 < Samples().size(); ++i) {
    const Vec3 start = samples_[i].Position, way = samples_[i + 1].Position - start;
    // The lower bound avoids a division by zero where two samples coincide.
    const float t = std::clamp(Dot(way, position - start) / std::max(Dot(way, way), 1e-9f), 0.0f, 1.0f);
    const float distance = Distance(start + way * t, position);
    if (distance >= best) continue;
    best = distance;
    nearest = Lerp(samples_[i].Distance, samples_[i + 1].Distance, t);
  }
  return nearest;
}

}  // namespace Ostrel::Nembra::RunnerMode
