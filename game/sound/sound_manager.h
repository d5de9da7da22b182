#pragma once
#include "game/names.h"

namespace Vantor {

enum class SoundType { Music, Effects, Master };

// How loud the player wants it, 0 to 1. Kept in the game's settings.
struct SoundManager {
  static float Volume(SoundType type);
  static void SetVolume(SoundType type, float volume);
  static const char* Setting(SoundType type);  // its name, in the settings and at the mixer
};

}  // namespace Vantor
