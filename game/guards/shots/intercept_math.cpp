#include "game/guards/shots/intercept_math.h"

#include <algorithm>
#include <cmath>

namespace Vantor::Enemies {

std::optional<InterceptMath::Roots> InterceptMath::GetQuadratic(float a, float b, float c) {
  if (a == 0) return b == 0 ? std::nullopt : std::optional(Roots{-c / b, -c / b});
  const float squared = b * b - 4 * a * c;
  if (squared < 0) return std::nullopt;
  const float root = std::sqrt(squared);
  return Roots{(root - b) / (2 * a), (-root - b) / (2 * a)};
}

// Relative to the shot's start, the target is at w + v t after t seconds, and the shot has travelled speed * t. This
// gives (v² - speed²) t² + 2 w v t + w² = 0.
Vec3 InterceptMath::Get2DInterceptPoint(Vec3 target, Vec3 velocity, Vec3 from, float speed) {
  const Vec3 way = ProjectOnPlane(target - from, Up), v = ProjectOnPlane(velocity, Up);
  const float difference = Dot(v, v) - speed * speed;
  const float a = std::abs(difference) < 1e-3f ? 0 : difference;  // would lose all digits in the division
  const std::optional<Roots> seconds = GetQuadratic(a, 2 * Dot(way, v), Dot(way, way));
  if (!seconds) return target;
  const auto [sooner, later] = std::minmax({seconds->Plus, seconds->Minus});
  const float meets = sooner >= 0 ? sooner : later;
  return meets < 0 ? target : target + v * meets;
}

}  // namespace Vantor::Enemies
