#include "framework/effects/colorblind_post_process.h"

#include <utility>

#include "engine/rendering/renderer.h"

namespace Ostrel::Nembra::Utilities {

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

void ColorblindPostProcess::SetColorblindMode(ColorblindMode mode) {
  if (mode >= ColorblindMode::ColorblindMode_MAX) mode = ColorblindMode::Normal;
  auto& [currentMode, material] = *colorblindPostProcess;
  const ColorblindMode former = std::exchange(currentMode, mode);
  if (former == mode) return;
  if (former == ColorblindMode::Normal) renderer->AddPass(&material);
  if (mode == ColorblindMode::Normal) renderer->RemovePass(&material);

  const ColorblindSettings mix = GetChannelMix(mode);
  material.Values.SetVector("_Red", Vec4(Vec3(mix.RedMix), 0));  // the shader adds the fourth number as light
  material.Values.SetVector("_Green", Vec4(Vec3(mix.GreenMix), 0));
  material.Values.SetVector("_Blue", Vec4(Vec3(mix.BlueMix), 0));
}

}  // namespace Ostrel::Nembra::Utilities
