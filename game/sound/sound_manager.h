#pragma once
#include "game/names.h"

namespace Vantor {

enum class SoundType { Music, Effects, Master };

// The player's volumes, 0 to 1, which PlayerPrefsPlus keeps.
struct SoundManager {
  static float Volume(SoundType type);
  static void SetVolume(SoundType type, float volume);
  // Key of the volume in PlayerPrefsPlus, which is also the Setting of its SoundGroup.
  static const char* Setting(SoundType type);
};

}  // namespace Vantor
