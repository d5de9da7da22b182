#pragma once
#include "engine/data/describe.h"
#include "game/names.h"

namespace Vantor {

enum class FrameRateSetting { Thirty = 0, Sixty = 1, Uncapped = 2 };  // uncapped: as many as the display shows

// What the player has chosen, in the save file of this device.
struct OptionsSaveData {
  float ScreenShakeIntensity = 1;  // 0 to 1
  int ColorblindMode = 0;  // see ColorblindMode: the colours that he sees less
  int GraphicsQualitySetting = -1;  // a level; -1: the game chooses
  int FrameRateSetting = static_cast<int>(FrameRateSetting::Uncapped);
  int GraphicsTierState = -1;  // what this device was found to be good for: see GraphicsTierState

  static void Describe(TypeBuilder<OptionsSaveData>& type) {
    type.Field("_ScreenShakeIntensity", &OptionsSaveData::ScreenShakeIntensity)
        .Field("_ColorblindMode", &OptionsSaveData::ColorblindMode)
        .Field("_GraphicsQualitySetting", &OptionsSaveData::GraphicsQualitySetting)
        .Field("_FrameRateSetting", &OptionsSaveData::FrameRateSetting)
        .Field("_GraphicsTierState", &OptionsSaveData::GraphicsTierState);
  }
};

}  // namespace Vantor
