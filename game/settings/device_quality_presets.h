#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/names.h"

namespace Vantor {

// Quality level and frame rate for known graphics chips, from a live flag or a file with a line "name,level,frame rate"
// for each.
struct DeviceQualityPresets {
  struct Settings {
    std::string GPUName;  // fits when it contains the device's name, or is part of it
    int QualityLevel = 0;  // 0: no preset, the level adapts itself
    int TargetFramerate = 0;
  };
  // Throws FormatError for a level or frame rate that is no whole number.
  static std::vector<Settings> Parse(std::string_view lines);
  // The first preset whose name fits; upper and lower case are the same.
  static std::optional<Settings> Find(const std::vector<Settings>& presets, std::string_view deviceName);
};

}  // namespace Vantor
