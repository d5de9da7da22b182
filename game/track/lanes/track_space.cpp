/*
 * Relates directions, boxes and points to the axes of the road. TrackSpace uses the shared
 * TrackForward, so its results change as the road turns; AlignToTrackHelper takes the direction
 * from its caller.
 */
#include "game/track/lanes/track_space.h"

#include <cmath>

#include "framework/values/axis_aligned_rotation_utilities.h"
#include "game/track/building/voxel_metrics.h"

namespace Ostrel::Nembra::RunnerMode {

Vec3 TrackSpace::FromWorld(Vec3 worldDirection) {
  return AxisAlignedRotationUtilities::RotateFromWorldToLocal(worldDirection, TrackForward);
}
Vec3 TrackSpace::ToWorld(Vec3 trackDirection) {
  return AxisAlignedRotationUtilities::RotateFromLocalToWorld(trackDirection, TrackForward);
}

Bounds AlignToTrackHelper::LookAt(const Bounds& bounds, Vec3 trackForward) {
  const bool alongX = std::abs(trackForward.x) > std::abs(trackForward.z);
  const Vec3 extents = alongX ? AxisAlignedRotationUtilities::FlipXZ(bounds.Extents) : bounds.Extents;
  return {AxisAlignedRotationUtilities::RotateFromLocalToWorld(bounds.Centre, trackForward), extents * 0.5f};
}

Vec3 AlignToTrackHelper::ToNearestVoxelLanePosition(Vec3 point, Vec3 knownLaneCenter, Vec3 trackForward) {
  // Points across the road, so the point keeps its height and its progress. With lanes 3 m wide,
  // an offset of 4 m rounds to one lane, and the point moves back by 1 m.
  const Vec3 right = Cross(Up, trackForward);
  const float offset = Dot(point - knownLaneCenter, right);
  return point - right * (offset - std::round(offset / VoxelMetrics::LaneWidth) * VoxelMetrics::LaneWidth);
}

}  // namespace Ostrel::Nembra::RunnerMode
