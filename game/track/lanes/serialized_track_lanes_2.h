#pragma once
#include <vector>

#include "game/track/lanes/track_lane.h"

namespace Ostrel::Nembra::RunnerMode {

class TrackLanes;

// Positions and handles are metres in the stretch; handles are relative to their point.
struct SerializedSurfaceSplinePoint2 {
  Vec3 LocalSpacePosition{0};
  Quat LocalSpaceOrientation{1, 0, 0, 0};
  Vec3 HandleIn{0}, HandleOut{0};
};

// A segment of a lane between two points. Neighbours are indices of other segments, -1 for none.
struct SerializedLineSegment2 {
  int StartingPointIdx = 0, EndingPointIdx = 0;
  bool IsStartOfSpline = false, IsEndOfSpline = false;  // the first and the last segment of a lane
  float LineSegmentLength = 0;  // metres along the curve
  PathInterpolation Interpolation = PathInterpolation::Linear;
  int LeftIdx = -1, RightIdx = -1, ForwardIdx = -1, BackIdx = -1;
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

  std::vector<SerializedSurfaceSplinePoint2> SerializedPoints;
  std::vector<SerializedLane2> SerializedLanes;
  std::vector<SerializedLineSegment2> SerializedLineSegments;
};

}  // namespace Ostrel::Nembra::RunnerMode
