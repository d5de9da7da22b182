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

// For everything that cameras draw; one of the two at a time.
class ColorblindPostProcess {
 public:
  static void SetColorblindMode(ColorblindMode mode);  // shows how the game looks to people who see colours differently
  static void CorrectFor(ColorblindMode mode);  // moves what they cannot tell apart into colours that they can
  static ColorblindMode CurrentMode();
  static ColorblindSettings GetChannelMix(ColorblindMode mode);

 private:
  static void Use(ColorblindMode mode, const glm::mat3& mix);  // its rows make red, green and blue
  ColorblindMode currentMode_ = ColorblindMode::Normal;
  Material colorblindMaterial_{Shader::Grade};
};

inline constinit ColorblindPostProcess* colorblindPostProcess = nullptr;

}  // namespace Ostrel::Nembra::Utilities
