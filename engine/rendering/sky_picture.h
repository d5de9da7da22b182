#pragma once
#include <filesystem>

#include "engine/rendering/picture.h"

namespace engine {

class Theme;

// The painted sky goes once around: its middle column is north, its upper row the highest.
struct SkyPicture {
  static constexpr float Lowest = -18, Highest = 46;  // degrees above the horizon
  static constexpr int Width = 2048, Height = 364;
};

std::filesystem::path SkyFile(const Theme& theme);

// What the build has painted for the theme; plain sky when there is nothing.
Picture LoadSky(const Theme& theme);

}  // namespace engine
