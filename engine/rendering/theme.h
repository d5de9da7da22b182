#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/rendering/surroundings.h"

namespace engine {

class Mesh;

// A range of one material's colour, from its shaded to its lit end.
struct Shades {
  static void Describe(TypeBuilder<Shades>& type);
  std::string Name;  // the name by which recipes refer to the range
  Colour Dark, Light;
};

// One look of the whole world: light, air, sky, and the colours that recipes refer to by name.
class Theme final : public DataAsset, public Surroundings {
 public:
  static void Describe(TypeBuilder<Theme>& type);

  Colour Clouds = Colour::Hex(0xFFF8E6FF);
  float SkyWarmth = 0.12f;  // how much of the horizon's colour climbs into the middle of the sky, 0 to 1
  Colour SunGlow = Colour::Hex(0xFFEFD5FF);  // the air around the painted sun
  Colour SunDisc = Colour::Hex(0xFFFCEDFF);

  Ref<Mesh> FarWorld;  // modelled ahead of the viewer (+z), and painted into the sky on each of its four sides
  std::vector<Shades> Palette;

  const Shades* Find(std::string_view name) const;  // null when the palette lacks it
};

}  // namespace engine
