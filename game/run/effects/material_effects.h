#pragma once
#include "engine/math/curve.h"
#include "engine/objects/scene_object.h"
#include "framework/actors/body.h"
#include "game/names.h"

namespace Vantor {

// Tells materials of the world where this object is.
class FX_SetShaderPlayerPosition final : public Component {
 public:
  static void Describe(TypeBuilder<FX_SetShaderPlayerPosition>&) {}
  void OnUpdate() override;
};

// Tells them whether crags hurt: "_ForceAscendIsActive" is 1 while a power protects from them.
class AutoMovementShaderManager final : public Component {
 public:
  static void Describe(TypeBuilder<AutoMovementShaderManager>&) {}
  void OnUpdate() override;
};

// Gives each plume of steam a look of its own, and goes.
class FX_SteamController final : public Component {
 public:
  static void Describe(TypeBuilder<FX_SteamController>&) {}
  void OnStart() override;
};

// Beside a body: another coat for it, for wired events.
class AltBodyMaterialHolder final : public Component {
 public:
  static void Describe(TypeBuilder<AltBodyMaterialHolder>& type);
  void PerformSwap();
  void SwapBack();

  Ref<Material> AltMat;
};

// Values that several files share.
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
