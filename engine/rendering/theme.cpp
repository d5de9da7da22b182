/*
 * Lists the fields of the theme types by name for their TypeBuilder, blends two Surroundings and
 * looks up a range of the palette by name. The lists are written by hand, so a new field must be
 * added to its Describe, and one of Surroundings also to Lerp.
 */
#include "engine/rendering/theme.h"

#include <algorithm>

#include "engine/rendering/mesh.h"

namespace engine {

void Surroundings::Describe(TypeBuilder<Surroundings>& type) {
  type.Field("Sun", &Surroundings::Sun)
      .Field("Ambient", &Surroundings::Ambient)
      .Field("SunStrength", &Surroundings::SunStrength)
      .Field("AmbientStrength", &Surroundings::AmbientStrength)
      .Field("SkyTop", &Surroundings::SkyTop)
      .Field("SkyHorizon", &Surroundings::SkyHorizon)
      .Field("SkyTint", &Surroundings::SkyTint)
      .Field("FogOn", &Surroundings::FogOn)
      .Field("Fog", &Surroundings::Fog)
      .Field("Mist", &Surroundings::Mist)
      .Field("FogStart", &Surroundings::FogStart)
      .Field("FogEnd", &Surroundings::FogEnd)
      .Field("FogBlueness", &Surroundings::FogBlueness)
      .Field("MistTop", &Surroundings::MistTop)
      .Field("MistBottom", &Surroundings::MistBottom);
}

Surroundings Lerp(const Surroundings& a, const Surroundings& b, float t) {
  Surroundings mixed;
  // Colours and numbers need a loop each, because the pointers in one braced list must have the
  // same type. A field in neither list would keep its default in the blend, whatever a and b hold.
  for (const auto part : {&Surroundings::Sun, &Surroundings::Ambient, &Surroundings::SkyTop, &Surroundings::SkyHorizon,
                          &Surroundings::SkyTint, &Surroundings::Fog, &Surroundings::Mist})
    mixed.*part = Lerp(a.*part, b.*part, t);
  for (const auto part :
       {&Surroundings::SunStrength, &Surroundings::AmbientStrength, &Surroundings::FogStart, &Surroundings::FogEnd,
        &Surroundings::FogBlueness, &Surroundings::MistTop, &Surroundings::MistBottom})
    mixed.*part = Lerp(a.*part, b.*part, t);
  // A switch has no middle, so the fog of b counts from the start, even at t = 0.
  mixed.FogOn = b.FogOn;
  return mixed;
}

void Shades::Describe(TypeBuilder<Shades>& type) {
  type.Field("Name", &Shades::Name).Field("Dark", &Shades::Dark).Field("Light", &Shades::Light);
}

void Theme::Describe(TypeBuilder<Theme>& type) {
  // Theme inherits light and air from Surroundings, which describes those fields itself.
  type.Base<Surroundings>()
      .Field("Clouds", &Theme::Clouds)
      .Field("SkyWarmth", &Theme::SkyWarmth)
      .Field("SunGlow", &Theme::SunGlow)
      .Field("SunDisc", &Theme::SunDisc)
      .Field("FarWorld", &Theme::FarWorld)
      .Field("Palette", &Theme::Palette);
}

const Shades* Theme::Find(std::string_view name) const {
  const auto found =
      std::find_if(Palette.begin(), Palette.end(), [&](const Shades& shades) { return shades.Name == name; });
  // The first of several equal names wins. The pointer leads into Palette, so it holds until that
  // vector is changed or destroyed.
  return found == Palette.end() ? nullptr : &*found;
}

}  // namespace engine
