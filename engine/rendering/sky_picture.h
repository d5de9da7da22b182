#pragma once
#include <filesystem>

#include "engine/math/colour.h"
#include "engine/rendering/picture.h"

namespace engine {

class Theme;

// The painted sky goes once around: its middle column is north, its upper row the highest. Its
// alpha says how much of the clouds' colour drifts there.
struct SkyPicture {
  static constexpr float Lowest = -18, Highest = 46;  // degrees above the horizon
  static constexpr int Width = 2048, Height = 364;
};

std::filesystem::path SkyFile(const Theme& theme);

// What the build has painted; plain sky between the two colours when there is nothing. Any thread may call it.
Picture LoadSky(std::filesystem::path file, Colour top, Colour horizon);

}  // namespace engine
