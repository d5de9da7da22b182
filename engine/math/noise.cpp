/*
 * Makes repeatable noise without stored state: whole times are hashed to values, and the times
 * between blend their two neighbours.
 */
#include "engine/math/noise.h"

#include <cmath>

namespace engine {

static float Point(std::uint32_t place, std::uint32_t lane) {
  std::uint32_t bits = place * 0x9e3779b9u ^ (lane + 1) * 0x85ebca6bu;
  bits = (bits ^ bits >> 15) * 0x2c1b3c6du;
  bits = (bits ^ bits >> 12) * 0x297a2d39u;
  bits ^= bits >> 15;
  return static_cast<float>(bits >> 8) * (2.f / 0xffffff) - 1;
}

float Wander(float time, std::uint32_t lane) {
  const float whole = std::floor(time), part = time - whole;
  // Goes through a signed integer, as converting a negative float straight to unsigned is
  // undefined.
  const auto place = static_cast<std::uint32_t>(static_cast<std::int64_t>(whole));
  const float from = Point(place, lane), to = Point(place + 1, lane);
  // This weight has slope 0 at both ends, so neighbouring stretches join without a kink.
  return from + (to - from) * part * part * (3 - 2 * part);
}

}  // namespace engine
