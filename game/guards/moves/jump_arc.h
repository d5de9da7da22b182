#pragma once
#include <algorithm>

#include "engine/math/vector.h"
#include "game/names.h"

namespace Vantor::Enemies {

// Position on a jump between two places, for t from 0 to 1. The height grows with the duration, from 2.5 m to 5 m.
inline Vec3 JumpArc(Vec3 from, Vec3 to, float t, float seconds) {
  const float height = std::clamp(5 * seconds, 2.5f, 5.f);
  return Lerp(from, to, t) + Up * (height * 4 * std::max(t - t * t, 0.f));
}

}  // namespace Vantor::Enemies
