#pragma once
#include <optional>

#include "engine/math/vector.h"
#include "game/names.h"

namespace Vantor::Enemies {

struct InterceptMath {
  // The point where a shot from `from` meets a target with constant velocity, ignoring heights. If the shot is too
  // slow, returns the target's current position.
  static Vec3 Get2DInterceptPoint(Vec3 target, Vec3 velocity, Vec3 from, float speed);

  struct Roots {
    float Plus, Minus;  // with the positive and with the negative square root; equal if a is 0
  };
  static std::optional<Roots> GetQuadratic(float a, float b, float c);  // solves a x² + b x + c = 0; empty: no solution
};

}  // namespace Vantor::Enemies
