#pragma once
#include "engine/math/bounds.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// Directions relative to the road at the runner: x to the right, y up, z ahead.
struct TrackSpace {
  inline static constinit Vec3 TrackForward{0, 0, 1};  // direction of the road under the runner, set by RunnerMotor

  static Vec3 FromWorld(Vec3 worldDirection);
  static Vec3 ToWorld(Vec3 trackDirection);
};

struct AlignToTrackHelper {
  static Bounds LookAt(const Bounds& bounds, Vec3 trackForward);  // returns a box of half the size
  // Moves the point sideways to the middle of the nearest lane.
  static Vec3 ToNearestVoxelLanePosition(Vec3 point, Vec3 knownLaneCenter, Vec3 trackForward);
};

}  // namespace Ostrel::Nembra::RunnerMode
