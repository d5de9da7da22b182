#pragma once
#include <cstdint>

#include "engine/math/vector.h"

namespace engine {

// Smooth noise between -1 and 1, which changes about once per unit of time. Each lane is a sequence of its own, the
// same in every run.
float Wander(float time, std::uint32_t lane);
inline Vec3 Wander3(float time, std::uint32_t lane) {
  return {Wander(time, lane * 3), Wander(time, lane * 3 + 1), Wander(time, lane * 3 + 2)};
}

}  // namespace engine
