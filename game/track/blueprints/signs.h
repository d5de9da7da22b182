#pragma once
#include <optional>

#include "engine/math/vector.h"
#include "game/names.h"

namespace Ostrel::Nembra::RunnerMode {
class TrackSegment;
}

namespace Vantor {

inline constexpr float SightOfSigns = 50;  // metres from which the player reads a sign

// The way to the signs of the next fork; nothing if none is near. `runner` is his place on `stretch`.
std::optional<float> MetresToSign(const TrackSegment& stretch, Vec3 runner);

}  // namespace Vantor
