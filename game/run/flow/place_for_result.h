#pragma once
#include "engine/math/vector.h"
#include "game/names.h"

namespace Ostrel::Nembra::RunnerMode {
class TrackSegment;
}

namespace Vantor {

// Finds a place near `place` with level road from the runner to the camera, and with no sign, post or gate between the
// two: these are drawn with the road and can't be hidden singly. `ahead` is level and of length 1; the camera stands
// `behind` metres behind the runner and `above` metres above his feet. Without such a place, returns one with road
// below both; without that, `place` itself.
Vec3 PlaceForResult(const TrackSegment* stretch, Vec3 place, Vec3 ahead, float behind, float above);

// Whether a sign, post or gate stands between the feet and the eye.
bool IsHiddenByRoad(const TrackSegment& stretch, Vec3 feet, Vec3 eye);

}  // namespace Vantor
