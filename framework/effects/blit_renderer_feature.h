#pragma once
#include "engine/objects/component.h"
#include "engine/rendering/material.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// While enabled, draws the picture of the world once more through a material.
class BlitRendererFeature final : public Component {
 public:
  static void Describe(TypeBuilder<BlitRendererFeature>& type);
  void OnEnable() override;
  void OnDisable() override;

 private:
  Ref<Material> BlitMaterial_;  // its shader must be "Grade"
};

}  // namespace Ostrel::Nembra::GameCore
