#pragma once
#include "engine/math/gradient.h"
#include "engine/rendering/theme.h"
#include "game/names.h"
#include "game/track/themes/theme_lighting_config.h"

namespace Vantor {

// The colours of a land through its day: from 0, midnight, to 1.
class DayNightLightingPreset final : public engine::DataAsset {
 public:
  static void Describe(engine::TypeBuilder<DayNightLightingPreset>& type);
  engine::Gradient AmbientColor, DirectionalColor, NightDirectionalColor;
  engine::Gradient TopColor, BottomColor, MountainColor, FogColor;  // of the sky
};

}  // namespace Vantor

namespace Ostrel::Nembra::RunnerMode {

// Sky, sun and fog of a land in one. What is left out is as in the theme of the sky.
class ThemeCompoundLightingConfig final : public IThemeLightingConfig, public IInterpolatableLightingConfig {
 public:
  static void Describe(TypeBuilder<ThemeCompoundLightingConfig>& type);

  void Apply() const override;
  void MatchActiveScene() override;
  void CopyFrom(const IThemeLightingConfig& other) override;
  std::unique_ptr<IThemeLightingConfig> Clone() const override {
    return std::make_unique<ThemeCompoundLightingConfig>(*this);
  }
  void FromLerp(const IThemeLightingConfig& a, const IThemeLightingConfig& b, float t) override;
  std::optional<float> TransitionDuration() const override { return TransitionDuration_; }

 private:
  engine::Surroundings Air() const;
  void UpdateDayNightShader() const;

  Ref<engine::Theme> SkyboxMaterial_;  // whose painted sky is seen
  Ref<Vantor::DayNightLightingPreset> DayNightGradients_;
  float SkyDayNightTime_ = 0;  // of the day, 0 to 1
  float SkyDayNightXOffset_ = 0;  // turns the sky
  float SkyDayNightSunYOffset_ = 0;  // raises sun and moon
  Vec3 LightDirection_{0, -1, 0};  // of a light that the scene has; shade is baked
  std::optional<Colour> LightColor_;
  std::optional<float> LightIntensity_;
  std::optional<bool> FogEnabled_;
  std::optional<Colour> FogColor_;
  std::optional<Vec2> FogMinMaxDistanceRange_;  // metres from the camera
  Colour ShadowColor_{0, 0, 0, 1};  // kept; shade is baked
  float TransitionDuration_ = 1;  // seconds of the blend into it

  std::optional<engine::Surroundings> blend_;  // of two others, in place of its own
};

}  // namespace Ostrel::Nembra::RunnerMode
