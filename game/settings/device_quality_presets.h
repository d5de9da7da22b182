#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/names.h"

namespace Vantor {

// Which quality suits which graphics chip: lines of "name,quality level,frames a second", as live operations have them.
struct DeviceQualityPresets {
  struct Settings {
    std::string GPUName;  // a part of the chip's name, or the other way round
    int QualityLevel = 0;  // 0: the game finds it out by itself
    int TargetFramerate = 0;
  };
  static std::vector<Settings> Parse(std::string_view lines);  // lines that make no sense are left out
  // The first that fits, in any letter case.
  static std::optional<Settings> Find(const std::vector<Settings>& presets, std::string_view deviceName);
};

}  // namespace Vantor
