#include "game/guards/shots/intercept_math.h"

#include <algorithm>
#include <cmath>

namespace Vantor::Enemies {

// Relative to the shot's start, the target is at w + v t after t seconds, and the shot has travelled speed * t. This
// gives (v² - speed²) t² + 2 w v t + w² = 0.
Vec3 InterceptMath::Get2DInterceptPoint(Vec3 target, Vec3 velocity, Vec3 from, float speed) {
  const Vec3 way = ProjectOnPlane(target - from, Up), v = ProjectOnPlane(velocity, Up);
  const float a = Dot(v, v) - speed * speed, half = Dot(way, v), c = Dot(way, way);
  float seconds = -1;
  if (std::abs(a) < 1e-3f) {
    seconds = half < 0 ? -c / (2 * half) : -1;
  } else if (const float root = half * half - a * c; root >= 0) {
    const float one = (-half - std::sqrt(root)) / a, other = (-half + std::sqrt(root)) / a;
    const float sooner = std::min(one, other), later = std::max(one, other);
    seconds = sooner >= 0 ? sooner : later;
  }
  return seconds < 0 ? target : target + v * seconds;
}

}  // namespace Vantor::Enemies
