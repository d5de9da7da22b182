#include "game/sky/theme_lighting_system.h"

#include <typeinfo>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "game/track/follow_lands.h"
#include "game/track/themes/segment_theme.h"

namespace Vantor::Sky {

void ThemeLightingSystem::Describe(TypeBuilder<ThemeLightingSystem>& type) {
  type.Field("Enabled", &ThemeLightingSystem::Enabled_);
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
  knowsLand_ = true;
  if (!here->ThemedLighting()) {
    return LogWarning("Could not apply initial lighting: track config is null, fallback config is also null.");
  }
  shown_ = here->ThemedLighting()->Clone();
}

void ThemeLightingSystem::OnThemeTransition(const Ref<SegmentTheme>& newTheme) {
  if (!newTheme) return LogWarning("[ThemeLightingSystem] null passed in to \"OnThemeTransition(SegmentTheme)\"");
  const IThemeLightingConfig* const light = newTheme->ThemedLighting();
  if (!light) return;
  // The light that is shown now, also in the middle of a blend.
  previous_ = shown_ ? std::move(shown_) : light->Clone();
  next_ = light->Clone();
  shown_ = light->Clone();
  transitionDuration_ = light->TransitionDuration().value_or(transitionDuration_);
  progress_ = 0;
}

void ThemeLightingSystem::Blend() {
  progress_ += transitionDuration_ > 0 ? Time::Delta() / transitionDuration_ : 1;
  const IThemeLightingConfig &from = *previous_, &to = *next_;
  auto* const blend = dynamic_cast<IInterpolatableLightingConfig*>(shown_.get());
  if (progress_ < 1 && blend && typeid(from) == typeid(to)) {
    blend->FromLerp(from, to, progress_);
  } else {
    shown_ = std::move(next_);
  }
}

}  // namespace Vantor::Sky
