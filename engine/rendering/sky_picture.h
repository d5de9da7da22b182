#pragma once
#include <filesystem>

#include "engine/math/colour.h"
#include "engine/rendering/picture.h"

namespace engine {

class Theme;

// The painted sky goes once around: its middle column is north, its upper row the highest. Its alpha is the density of
// the clouds.
struct SkyPicture {
  static constexpr float Lowest = -18, Highest = 46;  // degrees above the horizon
  static constexpr int Width = 2048, Height = 364;
};

std::filesystem::path SkyFile(const Theme& theme);

// Loads the sky that the build has painted, or a gradient between the two colours when there is none. Any thread may
// call it.
Picture LoadSky(std::filesystem::path file, Colour top, Colour horizon);

}  // namespace engine
