#pragma once
#include "engine/objects/component.h"
#include "engine/rendering/light.h"
#include "game/names.h"
#include "game/track/themes/light/theme_compound_lighting_config.h"

namespace Vantor::Sky {

// Shows one hour of a preset, to choose its colours in a scene without a run.
class LightingManagerSimple final : public Component {
 public:
  static void Describe(TypeBuilder<LightingManagerSimple>& type);
  void OnEnable() override;

  void UpdateTimeOfDay();
  void UpdateDayNightCycle();
  static Quat GetLightRotation(float normalizedTime);
  static Colour AverageColors(Colour a, Colour b);  // with the alpha of `a`

 private:
  void UpdateStars(float normalizedTime);

  bool InvertBackground_ = false;  // the sky turns the other way
  bool RotateDirectionalLight_ = false;
  Ref<Light> DirectionalLight_;
  Ref<LightingPreset> Preset_;
  float TimeKey_ = 1200;  // 0 to 2400
  float NormalizedTime_ = 0.5f;  // 0 to 1
  float SkyboxXCoordinateOffset_ = 0.3f, SunYOffset_ = 0.39f;  // turn the sky, and raise the sun
  float starFadeVal_ = 0;  // visibility of the stars, from 0 to 1
  Colour ColorShift_{0, 0, 0, 0};  // mixes into the top of the sky unless it is all zero
};

}  // namespace Vantor::Sky
