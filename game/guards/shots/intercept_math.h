#pragma once
#include "engine/math/vector.h"
#include "game/names.h"

namespace Vantor::Enemies {

struct InterceptMath {
  // Where something thrown from there meets a target that keeps its velocity, heights aside. A target that it cannot
  // catch gives the target's own place.
  static Vec3 Get2DInterceptPoint(Vec3 target, Vec3 velocity, Vec3 from, float speed);
};

}  // namespace Vantor::Enemies
