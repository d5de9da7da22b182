#pragma once
#include "engine/data/describe.h"
#include "game/names.h"

namespace Vantor {

enum class FrameRateSetting { Thirty = 0, Sixty = 1, Uncapped = 2 };  // uncapped: as many as the display shows

// What the player has chosen, in the save file of this device.
struct OptionsSaveData {
  float ScreenShakeIntensity = 1;  // 0 to 1
  int GraphicsQualitySetting = -1;  // a level; -1: the game chooses
  int FrameRateSetting = static_cast<int>(FrameRateSetting::Uncapped);

  static void Describe(TypeBuilder<OptionsSaveData>& type) {
    type.Field("_ScreenShakeIntensity", &OptionsSaveData::ScreenShakeIntensity)
        .Field("_GraphicsQualitySetting", &OptionsSaveData::GraphicsQualitySetting)
        .Field("_FrameRateSetting", &OptionsSaveData::FrameRateSetting);
  }
};

}  // namespace Vantor
