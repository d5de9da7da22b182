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

// Changes the colours of everything that cameras draw. Each of the two calls replaces the other's effect.
class ColorblindPostProcess {
 public:
  static void SetColorblindMode(ColorblindMode mode);  // simulates how players with this colour blindness see the game
  static void CorrectFor(ColorblindMode mode);  // helps them: shifts colours that they cannot tell apart
  static ColorblindMode CurrentMode();
  static ColorblindSettings GetChannelMix(ColorblindMode mode);

 private:
  static void Use(ColorblindMode mode, const glm::mat3& mix);  // the rows of `mix` give the new red, green and blue
  ColorblindMode currentMode_ = ColorblindMode::Normal;
  Material colorblindMaterial_{Shader::Grade};
};

inline constinit ColorblindPostProcess* colorblindPostProcess = nullptr;

}  // namespace Ostrel::Nembra::Utilities
