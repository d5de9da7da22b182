#pragma once
#include "engine/rendering/material.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

enum class ColorblindMode {
  Normal,
  Protanopia,
  Protanomaly,
  Deuteranopia,
  Deuteranomaly,
  Tritanopia,
  Tritanomaly,
  Achromatopsia,
  Achromatomaly,
  ColorblindMode_MAX
};

// How much red, green and blue go into each colour; the fourth number is always 1.
struct ColorblindSettings {
  Vec4 RedMix{1, 0, 0, 1}, GreenMix{0, 1, 0, 1}, BlueMix{0, 0, 1, 1};
};

// Shows how the game looks to people who see colours differently.
class ColorblindPostProcess {
 public:
  static void SetColorblindMode(ColorblindMode mode);  // for everything that cameras draw
  static ColorblindSettings GetChannelMix(ColorblindMode mode);

 private:
  ColorblindMode currentMode_ = ColorblindMode::Normal;
  Material colorblindMaterial_{Shader::Grade};
};

inline constinit ColorblindPostProcess* colorblindPostProcess = nullptr;

}  // namespace Ostrel::Nembra::Utilities
