#pragma once
#include "engine/math/vector.h"
#include "game/names.h"

namespace Ostrel::Nembra::RunnerMode {
class TrackSegment;
}

namespace Vantor {

// Near that place on a stretch, one with road below the runner and below the camera, and with no sign, post or gate
// between the two: those are drawn with the road and can't be taken away singly. `ahead` is level and of length 1, the
// camera stands `behind` metres behind him and `above` above his feet. The place itself where there is none.
Vec3 PlaceForResult(const TrackSegment* stretch, Vec3 place, Vec3 ahead, float behind, float above);

// Whether one of them stands there.
bool IsHiddenByRoad(const TrackSegment& stretch, Vec3 feet, Vec3 eye);

}  // namespace Vantor
