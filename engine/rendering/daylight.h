#pragma once
#include "engine/rendering/shader_values.h"
#include "engine/rendering/surroundings.h"

namespace engine {

// What the hour does to the light and air of a land. Its colours are multiplied by global values, each white when
// nobody has set it: the sun's by "_DirectionalLight", the shade's by "_AmbientLight", fog, mist and horizon by
// "_FogColor", the painted sky by "_SkyColor". The keywords "RENDER_MODE_…" leave one part of the light alone.
Surroundings AtThisHour(const Surroundings& land, const ShaderValues& globals);

}  // namespace engine
