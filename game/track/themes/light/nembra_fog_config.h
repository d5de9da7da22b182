/*
 * Holds one theme's fog as plain values behind the interfaces for applying, copying and blending,
 * so that callers can handle it without knowing its class.
 */
#pragma once
#include "game/track/themes/theme_lighting_config.h"

namespace Ostrel::Nembra::RunnerMode {

// The fog of a theme.
class NembraFogConfig final : public IThemeLightingConfig, public IInterpolatableLightingConfig {
 public:
  static void Describe(TypeBuilder<NembraFogConfig>& type);
  NembraFogConfig() = default;
  NembraFogConfig(bool enabled, Colour colour, float start, float end)
      : Enabled_(enabled), FogColor_(colour), RangeStartToEnd_(start, end) {}

  void Apply() const override;
  void MatchActiveScene() override;
  void CopyFrom(const IThemeLightingConfig& other) override;
  // All members are plain values, so the copy shares nothing with its source.
  std::unique_ptr<IThemeLightingConfig> Clone() const override { return std::make_unique<NembraFogConfig>(*this); }
  void FromLerp(const IThemeLightingConfig& a, const IThemeLightingConfig& b, float t) override;

  bool Enabled() const { return Enabled_; }
  Colour FogColor() const { return FogColor_; }
  float StartDistance() const { return RangeStartToEnd_.x; }
  float EndDistance() const { return RangeStartToEnd_.y; }

 private:
  // Applying a default configuration therefore turns the fog off.
  bool Enabled_ = false;
  Colour FogColor_;
  // x is the start and y the end; keeping both in one vector lets FromLerp blend them in a single
  // step.
  Vec2 RangeStartToEnd_{0};  // metres from the camera
};

}  // namespace Ostrel::Nembra::RunnerMode
