/*
 * Recolours the picture with a 3x3 matrix, either to imitate a colour blindness or to correct for
 * it. Both calls build a matrix from the table and hand it to Use, which stores the mode, adds or
 * removes the render pass and fills the material. They share one colorblindPostProcess, which must
 * be set before a mode is set or read.
 */
#include "framework/effects/colorblind_post_process.h"

#include <utility>

#include "engine/rendering/renderer.h"

namespace Ostrel::Nembra::Utilities {

using Mat3 = glm::mat3;

// Rows follow the order of ColorblindMode. The three weights of a colour add up to about 1, which
// keeps greys grey.
static constexpr ColorblindSettings ChannelMixValues[] = {
    {},
    {{0.56667f, 0.43333f, 0, 1}, {0.55833f, 0.44167f, 0, 1}, {0, 0.24167f, 0.75833f, 1}},
    {{0.81667f, 0.18333f, 0, 1}, {0.33333f, 0.66667f, 0, 1}, {0, 0.125f, 0.875f, 1}},
    {{0.625f, 0.375f, 0, 1}, {0.7f, 0.3f, 0, 1}, {0, 0.3f, 0.7f, 1}},
    {{0.8f, 0.2f, 0, 1}, {0.25833f, 0.74167f, 0, 1}, {0, 0.14167f, 0.85833f, 1}},
    {{0.95f, 0.05f, 0, 1}, {0, 0.43333f, 0.56667f, 1}, {0, 0.475f, 0.525f, 1}},
    {{0.96667f, 0.03333f, 0, 1}, {0, 0.73333f, 0.26667f, 1}, {0, 0.18333f, 0.81667f, 1}},
    {{0.299f, 0.587f, 0.114f, 1}, {0.299f, 0.587f, 0.114f, 1}, {0.299f, 0.587f, 0.114f, 1}},
    {{0.618f, 0.32f, 0.062f, 1}, {0.163f, 0.775f, 0.062f, 1}, {0.163f, 0.32f, 0.516f, 1}},
};

ColorblindSettings ColorblindPostProcess::GetChannelMix(ColorblindMode mode) {
  const auto row = static_cast<std::size_t>(mode);
  return row < std::size(ChannelMixValues) ? ChannelMixValues[row] : ColorblindSettings{};
}

ColorblindMode ColorblindPostProcess::CurrentMode() { return colorblindPostProcess->currentMode_; }

static Mat3 MixOf(ColorblindMode mode) {
  const ColorblindSettings mix = ColorblindPostProcess::GetChannelMix(mode);
  return glm::transpose(Mat3(Vec3(mix.RedMix), Vec3(mix.GreenMix), Vec3(mix.BlueMix)));
}

void ColorblindPostProcess::SetColorblindMode(ColorblindMode mode) { Use(mode, MixOf(mode)); }

// Moves the difference that the player cannot see into the channels that he can. Modes without any colour cannot be
// corrected.
void ColorblindPostProcess::CorrectFor(ColorblindMode mode) {
  if (mode >= ColorblindMode::Achromatopsia) mode = ColorblindMode::Normal;
  const bool blue = mode == ColorblindMode::Tritanopia || mode == ColorblindMode::Tritanomaly;
  const Mat3 toRedAndGreen(1, 0, 0, 0, 1, 0, 0.7f, 0.7f, 0), toGreenAndBlue(0, 0.7f, 0.7f, 0, 1, 0, 0, 0, 1);
  // Protanopia turns pure red into (0.567, 0.558, 0), a loss of (0.433, -0.558, 0). Shifted, it
  // adds 0.7 * 0.433 - 0.558 = -0.255 to green and 0.303 to blue. For Normal the loss is zero and
  // the colours stay.
  Use(mode, Mat3(1) + (blue ? toRedAndGreen : toGreenAndBlue) * (Mat3(1) - MixOf(mode)));
}

void ColorblindPostProcess::Use(ColorblindMode mode, const Mat3& mix) {
  if (mode >= ColorblindMode::ColorblindMode_MAX) mode = ColorblindMode::Normal;
  // Binds the fields by their order in the class, so a new field must be bound here too.
  auto& [currentMode, material] = *colorblindPostProcess;
  const ColorblindMode former = std::exchange(currentMode, mode);
  // Only leaving Normal adds the pass and only returning removes it, so switching between other
  // modes never adds it twice.
  if (former == ColorblindMode::Normal && mode != former) renderer->AddPass(&material);
  if (mode == ColorblindMode::Normal && mode != former) renderer->RemovePass(&material);

  const Mat3 rows = glm::transpose(mix);
  material.Values.SetVector("_Red", Vec4(rows[0], 0));  // the shader adds the fourth number to the colour
  material.Values.SetVector("_Green", Vec4(rows[1], 0));
  material.Values.SetVector("_Blue", Vec4(rows[2], 0));
}

}  // namespace Ostrel::Nembra::Utilities
