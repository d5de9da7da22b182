/*
 * Carries fog settings between a configuration and the renderer's surroundings. Apply writes them
 * and MatchActiveScene reads them back, while CopyFrom and FromLerp change only this object, so
 * their result shows after the next Apply.
 */
#include "game/track/themes/light/nembra_fog_config.h"

#include "engine/rendering/renderer.h"

namespace Ostrel::Nembra::RunnerMode {

void NembraFogConfig::Describe(TypeBuilder<NembraFogConfig>& type) {
  type.Field("Enabled", &NembraFogConfig::Enabled_)
      .Field("FogColor", &NembraFogConfig::FogColor_)
      .Field("RangeStartToEnd", &NembraFogConfig::RangeStartToEnd_);
}

void NembraFogConfig::Apply() const {
  Surroundings& air = renderer->Surroundings;
  air.FogOn = Enabled_;
  air.Fog = FogColor_;
  air.FogStart = StartDistance();
  air.FogEnd = EndDistance();
}

void NembraFogConfig::MatchActiveScene() {
  const Surroundings& air = renderer->Surroundings;
  *this = NembraFogConfig(air.FogOn, air.Fog, air.FogStart, air.FogEnd);
}

void NembraFogConfig::CopyFrom(const IThemeLightingConfig& other) {
  // The cast gives null for a configuration of another class, which leaves this one as it was.
  if (const auto* const fog = dynamic_cast<const NembraFogConfig*>(&other)) *this = *fog;
}

void NembraFogConfig::FromLerp(const IThemeLightingConfig& a, const IThemeLightingConfig& b, float t) {
  const auto* const from = dynamic_cast<const NembraFogConfig*>(&a);
  const auto* const to = dynamic_cast<const NembraFogConfig*>(&b);
  if (!from || !to) return;
  // Ranges of 10 to 50 and 30 to 90 metres give 20 to 70 at t = 0.5. The on/off switch cannot be
  // mixed, so it takes the target's value from the first step.
  const Vec2 range = Lerp(from->RangeStartToEnd_, to->RangeStartToEnd_, t);
  *this = NembraFogConfig(to->Enabled_, Lerp(from->FogColor_, to->FogColor_, t), range.x, range.y);
}

}  // namespace Ostrel::Nembra::RunnerMode
