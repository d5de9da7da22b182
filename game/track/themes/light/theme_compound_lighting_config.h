#pragma once
#include "engine/math/gradient.h"
#include "engine/rendering/theme.h"
#include "game/names.h"
#include "game/track/themes/theme_lighting_config.h"

namespace Vantor {

// Colours through the day, from 0 (midnight) to 1.
class LightingPreset : public engine::DataAsset {
 public:
  static void Describe(engine::TypeBuilder<LightingPreset>& type);
  engine::Gradient AmbientColor, DirectionalColor, NightDirectionalColor;
  engine::Gradient TopColor, BottomColor, MountainColor, FogColor;  // colours of the sky
};

// The colours of one theme, as its lighting configuration names them.
class DayNightLightingPreset final : public LightingPreset {
 public:
  static void Describe(engine::TypeBuilder<DayNightLightingPreset>& type) { type.Base<LightingPreset>(); }
};

}  // namespace Vantor

namespace Ostrel::Nembra::RunnerMode {

// Sky, sun and fog of a theme together. Values left out are those of the sky's theme.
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

  Ref<engine::Theme> SkyboxMaterial_;  // theme whose painted sky is drawn
  Ref<Vantor::DayNightLightingPreset> DayNightGradients_;
  float SkyDayNightTime_ = 0;  // time of day from 0 (midnight) to 1
  float SkyDayNightXOffset_ = 0;  // rotates the sky
  float SkyDayNightSunYOffset_ = 0;  // raises the sun and the moon
  Vec3 LightDirection_{0, -1, 0};  // used only for a light that the scene has; shadows on the road are baked
  std::optional<Colour> LightColor_;
  std::optional<float> LightIntensity_;
  std::optional<bool> FogEnabled_;
  std::optional<Colour> FogColor_;
  std::optional<Vec2> FogMinMaxDistanceRange_;  // metres from the camera
  Colour ShadowColor_{0, 0, 0, 1};  // only stored, because shadows are baked
  float TransitionDuration_ = 1;  // seconds

  std::optional<engine::Surroundings> blend_;  // set by FromLerp and MatchActiveScene; replaces the values above
};

}  // namespace Ostrel::Nembra::RunnerMode
