/*
 * Works on a copy of the land's surroundings: first tints its colours by the global values that
 * are set, then lets a render mode override the result. The order matters, since the modes replace
 * colours that were just tinted.
 */
#include "engine/rendering/daylight.h"

namespace engine {

Surroundings AtThisHour(const Surroundings& land, const ShaderValues& globals) {
  Surroundings now = land;
  const auto multiply = [&](ValueId by, std::initializer_list<Colour Surroundings::*> colours) {
    if (!globals.Has(by)) return;
    for (Colour Surroundings::*const colour : colours) now.*colour = now.*colour * globals.Colour(by);
  };
  multiply("_DirectionalLight", {&Surroundings::Sun});
  multiply("_AmbientLight", {&Surroundings::Ambient});
  multiply("_FogColor", {&Surroundings::Fog, &Surroundings::Mist, &Surroundings::SkyHorizon, &Surroundings::SkyTop});
  multiply("_SkyColor", {&Surroundings::SkyTint});

  const bool unlit = globals.Keyword("RENDER_MODE_UNLIT"), shade = globals.Keyword("RENDER_MODE_VERTEX_LIGHTING"),
             sun = globals.Keyword("RENDER_MODE_DIRECT_LIGHTING");
  if (!unlit && !shade && !sun) return now;
  const Colour black{0, 0, 0, 1}, white{1, 1, 1, 1};
  now.FogOn = false;
  now.MistTop = -1000;
  now.MistBottom = -1001;
  now.SkyHorizon = black;  // the horizon's colour also lights the shade
  // Direct lighting keeps the tinted sun and blackens the ambient light. The other two modes do
  // the reverse: no sun, white ambient light, at strength 1.4 when unlit and 1 otherwise.
  if (!sun) now.Sun = black, now.SunStrength = 0;
  now.Ambient = now.Fog = sun ? black : white;
  now.AmbientStrength = unlit ? 1.4f : 1;
  return now;
}

}  // namespace engine
