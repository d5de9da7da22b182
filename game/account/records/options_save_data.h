#pragma once
#include "engine/data/event.h"
#include "game/names.h"

namespace Vantor {

enum class FrameRateSetting { Thirty = 0, Sixty = 1, Uncapped = 2 };  // Uncapped: the display's refresh rate
inline EnumNames<FrameRateSetting> NamesOf(FrameRateSetting) {
  using enum FrameRateSetting;
  static constexpr std::pair<std::string_view, FrameRateSetting> names[] = {
      {"Thirty", Thirty}, {"Sixty", Sixty}, {"Uncapped", Uncapped}};
  return names;
}

// The player's settings, in the save file of this device. Call NotifyOptionsChanged after a change.
struct OptionsSaveData {
  float ScreenShakeIntensity = 1;  // 0 to 1
  int ColorblindMode = 0;  // helps with a colour vision deficiency, see ColorblindMode
  int GraphicsQualitySetting = -1;  // a quality level; -1: chosen by the game
  int FrameRateSetting = static_cast<int>(FrameRateSetting::Uncapped);
  int GraphicsTierState = -1;  // the measured speed of this device, see GraphicsTierState

  Event<const OptionsSaveData&> OptionsChanged;  // most listeners come through OptionsApplier
  void NotifyOptionsChanged() const { OptionsChanged(*this); }

  static void Describe(TypeBuilder<OptionsSaveData>& type) {
    type.Field("_ScreenShakeIntensity", &OptionsSaveData::ScreenShakeIntensity)
        .Field("_ColorblindMode", &OptionsSaveData::ColorblindMode)
        .Field("_GraphicsQualitySetting", &OptionsSaveData::GraphicsQualitySetting)
        .Field("_FrameRateSetting", &OptionsSaveData::FrameRateSetting)
        .Field("_GraphicsTierState", &OptionsSaveData::GraphicsTierState);
  }
};

}  // namespace Vantor
