#pragma once
#include "engine/math/curve.h"
#include "engine/objects/scene_object.h"
#include "framework/actors/body.h"
#include "game/names.h"

namespace Vantor {

// Passes this object's position to the materials of the world.
class FX_SetShaderPlayerPosition final : public Component {
 public:
  static void Describe(TypeBuilder<FX_SetShaderPlayerPosition>&) {}
  void OnUpdate() override;
};

// Sets the shader value "_ForceAscendIsActive" to 1 while a power protects the runner from walls that hurt and move
// him.
class AutoMovementShaderManager final : public Component {
 public:
  static void Describe(TypeBuilder<AutoMovementShaderManager>&) {}
  void OnUpdate() override;
};

// Varies the look of a plume of steam, then removes itself.
class FX_SteamController final : public Component {
 public:
  static void Describe(TypeBuilder<FX_SteamController>&) {}
  void OnStart() override;
};

// An alternative material for the body beside this component. Called from data.
class AltBodyMaterialHolder final : public Component {
 public:
  static void Describe(TypeBuilder<AltBodyMaterialHolder>& type);
  void PerformSwap();
  void SwapBack();

  Ref<Material> AltMat;
};

// A curve or a colour that several files share.
class AnimationCurveData final : public DataAsset {
 public:
  static void Describe(TypeBuilder<AnimationCurveData>& type) { type.Field("Curve", &AnimationCurveData::Curve); }
  engine::Curve Curve;
};
class ColorData final : public DataAsset {
 public:
  static void Describe(TypeBuilder<ColorData>& type) { type.Field("Color", &ColorData::Color); }
  Colour Color;
};

}  // namespace Vantor
