#pragma once
#include <memory>

#include "game/names.h"
#include "game/track/themes/theme_lighting_config.h"

namespace Vantor::Sky {

// Sets the light of the land that the runner is in, and blends to that of the next land. LightingPropertiesManager
// colours it by the hour.
class ThemeLightingSystem final : public IEnvironmentLightingSubsystem {
 public:
  static void Describe(TypeBuilder<ThemeLightingSystem>& type);

  void Start() override {}
  void Update() override;
  void ReleaseMemory() override;  // clears the state, so that the next run starts without a blend
  bool IsEnabled() const override { return Enabled_; }
  void Enable() override { Enabled_ = true; }
  void Disable() override { Enabled_ = false; }
  void OnThemeTransition(const Ref<SegmentTheme>& newTheme) override;

  // For light that belongs to no land. Both keep a copy, which stays until the next land or call.
  void TransitionTo(const IThemeLightingConfig* next);  // blends from the current light
  void ApplyConfigImmediate(const IThemeLightingConfig* config);

 private:
  using Config = std::unique_ptr<IThemeLightingConfig>;
  void ApplyInitialLighting();
  void Blend();

  bool Enabled_ = true;
  Config FallbackConfig_;  // used if the first land has no light of its own; may be null
  bool knowsLand_ = false;  // whether the first land of this run was applied
  Config shown_, previous_, next_;  // copies, since themes are unloaded; next_ is null without a blend
  float progress_ = 0;  // progress of the blend, from 0 to 1
  float transitionDuration_ = 1;  // seconds
};

}  // namespace Vantor::Sky
