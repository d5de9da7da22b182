/*
 * Keeps copies of land lighting and applies the current one on every update. Update first takes
 * the light of the first land, then advances a blend if next_ is set, and finally applies shown_.
 * TransitionTo sets up the three copies, and Blend writes into shown_ until next_ takes its place.
 */
#include "game/sky/theme_lighting_system.h"

#include <typeinfo>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "game/track/follow_lands.h"
#include "game/track/themes/segment_theme.h"

namespace Vantor::Sky {

void ThemeLightingSystem::Describe(TypeBuilder<ThemeLightingSystem>& type) {
  type.Field("Enabled", &ThemeLightingSystem::Enabled_).Field("FallbackConfig", &ThemeLightingSystem::FallbackConfig_);
}

void ThemeLightingSystem::ReleaseMemory() {
  knowsLand_ = false;
  for (Config* const config : {&previous_, &next_, &shown_}) config->reset();
}

void ThemeLightingSystem::Update() {
  ApplyInitialLighting();
  if (next_) Blend();
  if (shown_) shown_->Apply();
}

void ThemeLightingSystem::ApplyInitialLighting() {
  if (knowsLand_) return;
  const SegmentTheme* const here = LandUnderfoot();
  if (!here) return;
  // Set before a light is looked for, so a land without one is warned about once and not on every
  // update.
  knowsLand_ = true;
  const IThemeLightingConfig* const own = here->ThemedLighting();
  const IThemeLightingConfig* const light = own ? own : FallbackConfig_.get();
  if (!light)
    return LogWarning("Could not apply initial lighting: track config is null, fallback config is also null.");
  ApplyConfigImmediate(light);
}

void ThemeLightingSystem::OnThemeTransition(const Ref<SegmentTheme>& newTheme) {
  if (!newTheme) return LogWarning("[ThemeLightingSystem] null passed in to \"OnThemeTransition(SegmentTheme)\"");
  if (const IThemeLightingConfig* const light = newTheme->ThemedLighting()) TransitionTo(light);
}

void ThemeLightingSystem::TransitionTo(const IThemeLightingConfig* next) {
  if (!next) return LogWarning("[ThemeLightingSystem] null passed in to \"TransitionTo(IThemeLightingConfig)\"");
  // The light that is shown now, also in the middle of a blend.
  previous_ = shown_ ? std::move(shown_) : next->Clone();
  next_ = next->Clone();
  // The old light has moved to previous_, so Blend needs a new object of the target's type to
  // write into.
  shown_ = next->Clone();
  // A config without a duration takes over the one used last.
  transitionDuration_ = next->TransitionDuration().value_or(transitionDuration_);
  progress_ = 0;
}

void ThemeLightingSystem::ApplyConfigImmediate(const IThemeLightingConfig* config) {
  if (!config) return LogWarning("[ThemeLightingSystem] Invalid argument for theme config: null");
  // Ends a running blend, which would otherwise overwrite this light on the next update.
  next_.reset();
  shown_ = config->Clone();
  shown_->Apply();
}

void ThemeLightingSystem::Blend() {
  // With 2 seconds and a frame of 0.5, progress grows by 0.25. A duration of 0 finishes at once.
  progress_ += transitionDuration_ > 0 ? Time::Delta() / transitionDuration_ : 1;
  const IThemeLightingConfig &from = *previous_, &to = *next_;
  auto* const blend = dynamic_cast<IInterpolatableLightingConfig*>(shown_.get());
  // Only configs of the same dynamic type are mixed; others switch without a blend.
  if (progress_ < 1 && blend && typeid(from) == typeid(to)) {
    blend->FromLerp(from, to, progress_);
  } else {
    // The move leaves next_ null, which also ends the blend.
    shown_ = std::move(next_);
  }
}

}  // namespace Vantor::Sky
