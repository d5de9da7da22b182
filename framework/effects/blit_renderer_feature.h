#pragma once
#include "engine/objects/component.h"
#include "engine/rendering/material.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// While enabled, draws the solid surfaces that each camera sees once more through a material, before the sky.
class BlitRendererFeature final : public Component {
 public:
  enum class FilterMode { Point, Bilinear, Trilinear };  // the picture has one size, so the last two look alike
  friend EnumNames<FilterMode> NamesOf(FilterMode);
  static void Describe(TypeBuilder<BlitRendererFeature>& type);
  void OnEnable() override;
  void OnDisable() override;

 private:
  Ref<Material> BlitMaterial_;  // its shader must be "Grade"
  FilterMode TempTextureFiltering_ = FilterMode::Bilinear;  // how the material reads the picture between its pixels
};

}  // namespace Ostrel::Nembra::GameCore
