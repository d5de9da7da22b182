#pragma once
#include "engine/math/vector.h"

namespace engine {

// Direction to the sun: left, high and slightly behind a runner who runs north. Shade is baked for it, so it never
// changes.
inline const Vec3 ToSun = Normalized({-0.62f, 0.80f, -0.20f});

// The direction to the sun as seen on a road that leads north (+z), east (+x), south or west: 0 to 3, as in
// MeshVertex::Sun.
inline Vec3 ToSunOn(int heading) { return AngleAxis(-90.f * static_cast<float>(heading), Up) * ToSun; }

}  // namespace engine
