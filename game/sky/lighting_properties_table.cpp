#include "game/sky/lighting_properties_table.h"

#include <cmath>

#include "framework/files/resource_helper.h"

namespace Vantor::Sky {

void LightingPropertiesTable::Describe(TypeBuilder<LightingPropertiesTable>& type) {
  type.Field("DirectionalLightColor", &LightingPropertiesTable::DirectionalLightColor_)
      .Field("EnvAmbientColor", &LightingPropertiesTable::EnvAmbientColor_)
      .Field("FogColor", &LightingPropertiesTable::FogColor_)
      .Field("SkyColor", &LightingPropertiesTable::SkyColor_)
      .Field("StarsCurve", &LightingPropertiesTable::StarsCurve_)
      .Field("FogStartCurve", &LightingPropertiesTable::FogStartCurve_)
      .Field("FogEndCurve", &LightingPropertiesTable::FogEndCurve_)
      .Field("Background", &LightingPropertiesTable::Background_)
      .Field("Horizon", &LightingPropertiesTable::Horizon_)
      .Field("Foreground", &LightingPropertiesTable::Foreground_);
}

void LightingPropertiesTable::Layer::Describe(TypeBuilder<Layer>& type) {
  type.Field("Texture", &Layer::Texture)
      .Field("Opacity", &Layer::Opacity)
      .Field("SkyBlend", &Layer::SkyBlend)
      .Field("Speed", &Layer::Speed)
      .Field("PanMultiplier", &Layer::PanMultiplier)
      .Field("Offset", &Layer::Offset)
      .Field("VerticalParallax", &Layer::VerticalParallax);
}

void LightingPropertiesTable::OnLoad() {
  for (Layer* const layer : {&Background_, &Horizon_, &Foreground_}) {
    if (layer->Texture.empty()) continue;
    std::unique_ptr<engine::Texture> picture;
    PNGTool::LoadFromBytes(picture, layer->Texture);
    if (picture) picture->SetWrap(TextureWrap::Repeat);
    layer->Picture = std::move(picture);
  }
}

LightingPropertiesTable::Light LightingPropertiesTable::At(float hour) const {
  Light light{DirectionalLightColor_.At(hour), EnvAmbientColor_.At(hour), FogColor_.At(hour), SkyColor_.At(hour),
              StarsCurve_.At(hour)};
  if (FogStartCurve_ && FogEndCurve_) {
    light.FogStart = FogStartCurve_->At(hour);
    light.FogEnd = FogEndCurve_->At(hour);
    light.FogShare = 1;
  }
  return light;
}

LightingPropertiesTable::Light Lerp(const LightingPropertiesTable::Light& a, const LightingPropertiesTable::Light& b,
                                    float t) {
  return {engine::Lerp(a.Sun, b.Sun, t),    engine::Lerp(a.Shade, b.Shade, t),   engine::Lerp(a.Air, b.Air, t),
          engine::Lerp(a.Sky, b.Sky, t),    std::lerp(a.Stars, b.Stars, t),      std::lerp(a.FogStart, b.FogStart, t),
          std::lerp(a.FogEnd, b.FogEnd, t), std::lerp(a.FogShare, b.FogShare, t)};
}

}  // namespace Vantor::Sky
