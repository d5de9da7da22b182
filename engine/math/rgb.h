#pragma once
#include "engine/math/colour.h"
#include "engine/math/vector.h"

namespace engine {

inline Vec3 Rgb(Colour colour) { return {colour.R, colour.G, colour.B}; }  // for sums and blends of light

}  // namespace engine
