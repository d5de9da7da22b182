#pragma once
#include "engine/data/describe.h"
#include "engine/math/colour.h"

namespace engine {

// Light and air of the scene: what the sun, the sky and the fog do to everything.
struct Surroundings {
  static void Describe(TypeBuilder<Surroundings>& type);

  Colour Sun = Colour::Hex(0xFFE9B8FF), Ambient = Colour::Hex(0x6F8FA3FF);
  float SunStrength = 1.06f, AmbientStrength = 1.25f;

  Colour SkyTop = Colour::Hex(0x5FB7D4FF), SkyHorizon = Colour::Hex(0xF6E7C1FF);

  Colour SkyTint{1, 1, 1, 1};  // multiplies the painted sky and the far world: night, storms

  bool FogOn = true;
  Colour Fog = Colour::Hex(0xCFE3D0FF);  // colour of the air far away
  Colour Mist = Colour::Hex(0xE2F0E2FF);  // colour of the air below the road
  float FogStart = 20, FogEnd = 430;  // metres
  float FogBlueness = 0.42f;  // how much near fog leans to the top of the sky, 0 to 1
  float MistTop = -2, MistBottom = -13;  // metres of height: nothing is seen below the lower one
};

// `t` from 0 to 1, as in all blends; the fog is on or off as in the second.
Surroundings Lerp(const Surroundings& a, const Surroundings& b, float t);

}  // namespace engine
