#pragma once
#include "engine/objects/component.h"
#include "engine/rendering/material.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Runs the picture of the world through a material once more, while enabled.
class BlitRendererFeature final : public Component {
 public:
  static void Describe(TypeBuilder<BlitRendererFeature>& type);
  void OnEnable() override;
  void OnDisable() override;

 private:
  Ref<Material> BlitMaterial_;  // with the shader "Grade"
};

}  // namespace Ostrel::Nembra::GameCore
