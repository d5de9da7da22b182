#pragma once
#include "engine/baker/shape.h"

namespace engine::baker {

// A pillar of rock that rises out of the mist, its top at the origin: ledges in "cliff", and plants on top.
struct MesaShape final : Shape {
  static void Describe(TypeBuilder<MesaShape>& type);
  float Radius = 4, Depth = 12;  // metres; deeper parts are never seen
  int Sides = 8;
  float LedgeHeight = 1.7f;  // 1 gives many thin ledges, 2 few
  bool Bare = false;  // true: no plants
  void Make(Workshop& shop) const override;
};

}  // namespace engine::baker
