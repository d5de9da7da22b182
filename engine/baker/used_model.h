#pragma once
#include "engine/baker/model.h"

namespace engine::baker {

// The parts of another recipe, in this one's place and colours.
struct ModelShape final : Shape {
  static void Describe(TypeBuilder<ModelShape>& type);
  Ref<engine::Model> Model;
  void Make(Workshop& shop) const override;
};

}  // namespace engine::baker
