/*
 * Names the file of a theme's baked sky and loads it, or makes a plain gradient when loading
 * throws an Error.
 */
#include "engine/rendering/sky_picture.h"

#include <cmath>

#include "engine/data/assets.h"
#include "engine/errors/errors.h"
#include "engine/rendering/mesh_file.h"
#include "engine/rendering/theme.h"

namespace engine {

std::filesystem::path SkyFile(const Theme& theme) { return BakedFolder() / (assets->AddressOf(theme) + ".sky.png"); }

Picture LoadSky(std::filesystem::path file, Colour top, Colour horizon) {
  try {
    return LoadPicture(file);
  } catch (const Error&) {
    Picture plain(1, 64);
    for (int y = 0; y < plain.Height; ++y) {
      // One row a degree from 46 down to -18, so row 45, the last above the horizon, is where the
      // blend reaches 1. Alpha 0 means no clouds.
      const std::uint32_t colour = Lerp(top, horizon, static_cast<float>(y) / 45).WithAlpha(0).Bytes();
      for (int i = 0; i < 4; ++i) plain.At(0, y)[i] = static_cast<std::uint8_t>(colour >> i * 8);
    }
    return plain;
  }
}

}  // namespace engine
