#include "game/sky/lighting_properties_table.h"

namespace Vantor::Sky {

void LightingPropertiesTable::Describe(TypeBuilder<LightingPropertiesTable>& type) {
  type.Field("DirectionalLightColor", &LightingPropertiesTable::DirectionalLightColor_)
      .Field("EnvAmbientColor", &LightingPropertiesTable::EnvAmbientColor_)
      .Field("FogColor", &LightingPropertiesTable::FogColor_)
      .Field("SkyColor", &LightingPropertiesTable::SkyColor_)
      .Field("StarsCurve", &LightingPropertiesTable::StarsCurve_);
}

LightingPropertiesTable::Light LightingPropertiesTable::At(float hour) const {
  return {DirectionalLightColor_.At(hour), EnvAmbientColor_.At(hour), FogColor_.At(hour), SkyColor_.At(hour),
          StarsCurve_.At(hour)};
}

LightingPropertiesTable::Light Lerp(const LightingPropertiesTable::Light& a, const LightingPropertiesTable::Light& b,
                                    float t) {
  return {engine::Lerp(a.Sun, b.Sun, t), engine::Lerp(a.Shade, b.Shade, t), engine::Lerp(a.Air, b.Air, t),
          engine::Lerp(a.Sky, b.Sky, t), a.Stars + (b.Stars - a.Stars) * t};
}

}  // namespace Vantor::Sky
