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
  void Show(float time) const;  // gives the sky's shaders the colours of that hour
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

struct WeatherConfig {};  // the weather of a theme has no settings

// Sky, sun and fog of a theme together. All else, such as the light of the shade, is that of the sky's theme.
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
  Ref<Vantor::DayNightLightingPreset> DayNightGradients_;  // in a run LightingPropertiesManager sets the sky and stars
  float SkyDayNightTime_ = 0;  // time of day from 0 (midnight) to 1
  float SkyDayNightXOffset_ = 0;  // rotates the sky
  float SkyDayNightSunYOffset_ = 0;  // raises the sun and the moon
  Vec3 LightDirection_{0, -1, 0};  // turns only the light's object, because shadows are baked
  Colour LightColor_;
  float LightIntensity_ = 1;
  bool FogEnabled_ = true;
  Colour FogColor_;
  Vec2 FogMinMaxDistanceRange_{0, 100};  // metres from the camera
  Colour ShadowColor_{0, 0, 0, 1};  // only stored, because shadows are baked
  float TransitionDuration_ = 1;  // seconds

  std::optional<engine::Surroundings> blend_;  // set by FromLerp and MatchActiveScene; replaces the values above
};

}  // namespace Ostrel::Nembra::RunnerMode
