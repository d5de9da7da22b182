#pragma once
#include <vector>

#include "game/track/lanes/cubic_bezier.h"
#include "game/track/lanes/track_lane.h"

namespace Ostrel::Nembra::RunnerMode {

// A point of a lane. Neighbouring lanes are found by their positions. Only at a corner, where a lane change leads round
// it, the last point before the corner names the id of the first point of the other lane.
struct DrawnLanePoint {
  Vec3 Position{0};  // metres, in the stretch
  Quat Rotation{1, 0, 0, 0};  // z points in running direction
  int Id = -1;  // only set if another point names it
  int LeftId = -1, RightId = -1;  // ids of the points to which a lane change leads; -1: the lane beside this one
  bool LeftNeighborForbidden = false, RightNeighborForbidden = false;

  static void Describe(TypeBuilder<DrawnLanePoint>& type);
  Vec3 Forward() const { return Rotation * engine::Forward; }
};

// A lane of a stretch as designed: straight from point to point, or a curve through the points.
class DrawnLane {
 public:
  DrawnLane() = default;
  DrawnLane(PathInterpolation interpolation, std::vector<DrawnLanePoint> points)
      : Interpolation_(interpolation), SplinePoints_(std::move(points)) {}
  static void Describe(TypeBuilder<DrawnLane>& type);

  const std::vector<DrawnLanePoint>& SplinePoints() const { return SplinePoints_; }
  PathInterpolation Interpolation() const { return Interpolation_; }
  bool IsEmpty() const { return SplinePoints_.empty(); }
  Vec3 StartOfLane() const { return SplinePoints_.front().Position; }
  Vec3 EndOfLane() const { return SplinePoints_.back().Position; }

  float GetSegmentLength(std::size_t point) const;  // metres from the point to the next one
  Vec3 GetTangent(std::size_t point) const;  // running direction behind the point
  BezierHandles GetHandles(std::size_t point) const;

 private:
  std::vector<Vec3> Samples(std::size_t point) const;

  PathInterpolation Interpolation_ = PathInterpolation::Linear;
  std::vector<DrawnLanePoint> SplinePoints_;
};

}  // namespace Ostrel::Nembra::RunnerMode
