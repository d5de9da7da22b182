#pragma once
#include "engine/rendering/shader_values.h"
#include "engine/rendering/surroundings.h"

namespace engine {

// The light and air of a land at the current hour. Its colours are multiplied by global values, which are white unless
// set: the sun's by "_DirectionalLight", the shade's by "_AmbientLight", fog, mist and horizon by "_FogColor", the
// painted sky by "_SkyColor". A keyword "RENDER_MODE_…" leaves only one part of the light.
Surroundings AtThisHour(const Surroundings& land, const ShaderValues& globals);

}  // namespace engine
