#pragma once
#include <memory>

#include "game/names.h"
#include "game/track/themes/theme_lighting_config.h"

namespace Vantor::Sky {

// Gives the world the light of the land that somebody runs through, and blends it into that of the next one. The hour
// of the day colours it afterwards.
class ThemeLightingSystem final : public IEnvironmentLightingSubsystem {
 public:
  static void Describe(TypeBuilder<ThemeLightingSystem>& type);

  void Start() override {}
  void Update() override;
  void ReleaseMemory() override;  // the next run begins with the light of its own land
  bool IsEnabled() const override { return Enabled_; }
  void Enable() override { Enabled_ = true; }
  void Disable() override { Enabled_ = false; }
  void OnThemeTransition(const Ref<SegmentTheme>& newTheme) override;

 private:
  using Config = std::unique_ptr<IThemeLightingConfig>;
  void ApplyInitialLighting();
  void Blend();

  bool Enabled_ = true;
  bool knowsLand_ = false;  // where the road begins
  Config shown_, previous_, next_;  // copies: lands are unloaded. Without a next one nothing blends
  float progress_ = 0;  // of the way from the previous one to the next
  float transitionDuration_ = 1;  // seconds
};

}  // namespace Vantor::Sky
