#pragma once
#include "engine/math/bounds.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// Directions as the runner sees them: x to the right, y up, z ahead, wherever the road goes.
struct TrackSpace {
  inline static constinit Vec3 TrackForward{0, 0, 1};  // of the road under the runner; the motor keeps it

  static Vec3 FromWorld(Vec3 worldDirection);
  static Vec3 ToWorld(Vec3 trackDirection);
};

struct AlignToTrackHelper {
  static Bounds LookAt(const Bounds& bounds, Vec3 trackForward);  // half as large as the box it is given
  static Vec3 ToNearestVoxelLanePosition(Vec3 point, Vec3 knownLaneCenter, Vec3 trackForward);  // the same place ahead
};

}  // namespace Ostrel::Nembra::RunnerMode
