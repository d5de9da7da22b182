#pragma once
#include <vector>

#include "game/track/lanes/track_lane.h"

namespace Ostrel::Nembra::RunnerMode {

// A point of a lane. Neighbouring lanes are found by their positions. Only at a corner, where a lane change leads round
// it, the last point before the corner names the id of the first point of the other lane.
struct SurfaceSplinePoint {
  Vec3 Position{0};  // metres, in the stretch
  Quat Rotation{1, 0, 0, 0};  // z points in running direction
  int Id = -1;  // only set if another point names it
  int LeftId = -1, RightId = -1;  // ids of the points to which a lane change leads; -1: the lane beside this one
  bool LeftNeighborForbidden = false, RightNeighborForbidden = false;

  static void Describe(TypeBuilder<SurfaceSplinePoint>& type);
  Vec3 Forward() const { return Rotation * engine::Forward; }
};

// A lane of a stretch as designed: straight from point to point, or a curve through the points.
class SurfaceSpline final : public ITrackLane {
 public:
  SurfaceSpline() = default;
  SurfaceSpline(PathInterpolation interpolation, std::vector<SurfaceSplinePoint> points)
      : Interpolation_(interpolation), SplinePoints_(std::move(points)) {}
  static void Describe(TypeBuilder<SurfaceSpline>& type);

  const std::vector<SurfaceSplinePoint>& SplinePoints() const { return SplinePoints_; }
  PathInterpolation Interpolation() const override { return Interpolation_; }
  bool IsEmpty() const override { return SplinePoints_.empty(); }
  Vec3 StartOfLane() const override { return SplinePoints_.front().Position; }
  Vec3 EndOfLane() const override { return SplinePoints_.back().Position; }

  float Length() const override;
  float GetDistance(std::size_t point) const;  // metres from the start of the lane
  Vec3 FindPosition(float distanceDownPath) const override;
  float FindDistanceNearest(Vec3 position) const override;
  Vec3 FindPositionNearest(Vec3 position) const override { return FindPosition(FindDistanceNearest(position)); }
  Vec3 GetTangentAtPosition(Vec3 position) const;  // running direction at the nearest point
  ITrackLane* GetLaneConnectedTo() const override { return nullptr; }

  struct Handles {  // relative to their point
    Vec3 In{0}, Out{0};
  };
  Handles GetHandles(std::size_t point) const;

 private:
  struct Sample {
    Vec3 Position;
    float Distance;
  };
  const std::vector<Sample>& Samples() const;
  std::size_t SampleBefore(float distance) const;

  PathInterpolation Interpolation_ = PathInterpolation::Linear;
  std::vector<SurfaceSplinePoint> SplinePoints_;
  mutable std::vector<Sample> samples_;  // calculated on first use; the lane never changes afterwards
  mutable std::vector<std::size_t> sampleOfPoint_;
};

}  // namespace Ostrel::Nembra::RunnerMode
