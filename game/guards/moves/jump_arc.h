#pragma once
#include <algorithm>

#include "engine/math/vector.h"
#include "game/names.h"

namespace Vantor::Enemies {

// Position on a jump between two places, for t from 0 to 1. The height grows with the duration, from half of `highest`
// (metres) to all of it after a second.
inline Vec3 JumpArc(Vec3 from, Vec3 to, float t, float seconds, float highest = 5) {
  const float height = highest * std::clamp(seconds, 0.5f, 1.f);
  return Lerp(from, to, t) + Up * (height * 4 * std::max(t - t * t, 0.f));
}

}  // namespace Vantor::Enemies
