/*
 * Decodes the pictures of a table's three layers on loading, reduces its gradients and curves to
 * the light of one hour, and mixes two such lights. LightingPropertiesManager calls At for the
 * table it blends to and Lerp to mix the result with the light at the blend's start. Pictures are
 * no part of a Light; the manager reads them from the layers.
 */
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
      .Field("TopColor", &LightingPropertiesTable::TopColor_)
      .Field("BottomColor", &LightingPropertiesTable::BottomColor_)
      .Field("MidColor", &LightingPropertiesTable::MidColor_)
      .Field("ForegroundColor", &LightingPropertiesTable::ForegroundColor_)
      .Field("SkyHeight", &LightingPropertiesTable::SkyHeight_)
      .Field("SkyFalloff", &LightingPropertiesTable::SkyFalloff_)
      .Field("FogHeight", &LightingPropertiesTable::FogHeight_)
      .Field("FogFalloff", &LightingPropertiesTable::FogFalloff_)
      .Field("FogEnabled", &LightingPropertiesTable::FogEnabled_)
      .Field("FogStartCurve", &LightingPropertiesTable::FogStartCurve_)
      .Field("FogEndCurve", &LightingPropertiesTable::FogEndCurve_)
      .Field("Background", &LightingPropertiesTable::Background_)
      .Field("Horizon", &LightingPropertiesTable::Horizon_)
      .Field("Foreground", &LightingPropertiesTable::Foreground_);
}

// Picture is not registered, because OnLoad makes it from the bytes in Texture.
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
    // Leaves Picture null, which ShowLayers passes on as no texture.
    if (layer->Texture.empty()) continue;
    std::unique_ptr<engine::Texture> picture;
    PNGTool::LoadFromBytes(picture, layer->Texture);
    // The layers drift and turn sideways without end, so the picture has to continue past its
    // edge. Loading may give no picture, hence the check.
    if (picture) picture->SetWrap(TextureWrap::Repeat);
    // The layer owns the decoded picture; a failed load replaces an earlier one with null.
    layer->Picture = std::move(picture);
  }
}

LightingPropertiesTable::Light LightingPropertiesTable::At(float hour) const {
  const auto colour = [&](const std::optional<Gradient>& own) {
    // A colour that the table does not set becomes all zero, including its alpha.
    const Colour now = own ? own->At(hour) : Colour{0, 0, 0, 0};
    return Vec4(now.R, now.G, now.B, now.A);
  };
  // The last component tells a set number from a missing one, since 0 may be a real height: 0.4
  // gives (0.4, 0, 0, 1), a set 0 gives (0, 0, 0, 1), and none gives all zeros.
  const auto number = [](std::optional<float> own) { return own ? Vec4(*own, 0, 0, 1) : Vec4(0); };
  // The order within InPlaceOfPainted is fixed by the names in PaintedSky, to which the manager
  // matches it by index. A new entry needs its place in both.
  return {.Sun = DirectionalLightColor_.At(hour),
          .Shade = EnvAmbientColor_.At(hour),
          .Air = FogColor_.At(hour),
          .Sky = SkyColor_.At(hour),
          .Stars = StarsCurve_.At(hour),
          .InPlaceOfPainted = {colour(TopColor_), colour(BottomColor_), colour(MidColor_), colour(ForegroundColor_),
                               number(SkyHeight_), number(SkyFalloff_), number(FogHeight_), number(FogFalloff_)},
          .FogEnabled = FogEnabled_,
          .FogStart = FogStartCurve_.At(hour),
          .FogEnd = FogEndCurve_.At(hour)};
}

LightingPropertiesTable::Light Lerp(const LightingPropertiesTable::Light& a, const LightingPropertiesTable::Light& b,
                                    float t) {
  // Fog is either on or off, so it cannot be mixed: the first light's setting holds until t
  // reaches 1. The manager limits its share to exactly 1, so the change does arrive.
  LightingPropertiesTable::Light light{.Sun = engine::Lerp(a.Sun, b.Sun, t),
                                       .Shade = engine::Lerp(a.Shade, b.Shade, t),
                                       .Air = engine::Lerp(a.Air, b.Air, t),
                                       .Sky = engine::Lerp(a.Sky, b.Sky, t),
                                       .Stars = std::lerp(a.Stars, b.Stars, t),
                                       .FogEnabled = t < 1 ? a.FogEnabled : b.FogEnabled,
                                       .FogStart = std::lerp(a.FogStart, b.FogStart, t),
                                       .FogEnd = std::lerp(a.FogEnd, b.FogEnd, t)};
  // The mark in the last component is mixed along with the number. From a set 0.4 to a missing
  // one, t = 0.25 gives 0.3 with a mark of 0.75: both shrink together, and their ratio is still
  // 0.4.
  for (std::size_t i = 0; i < light.InPlaceOfPainted.size(); ++i)
    light.InPlaceOfPainted[i] = glm::mix(a.InPlaceOfPainted[i], b.InPlaceOfPainted[i], t);
  return light;
}

}  // namespace Vantor::Sky
