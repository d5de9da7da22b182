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
  return now;
}

}  // namespace engine
