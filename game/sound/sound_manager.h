#pragma once
#include <vector>

#include "engine/audio/sound_source.h"
#include "game/names.h"

namespace Vantor {

enum class SoundType { Music, Effects, Master };

struct SoundManager {
  // The player's volumes, 0 to 1, which PlayerPrefsPlus keeps.
  static float Volume(SoundType type);
  static void SetVolume(SoundType type, float volume);
  // Key of the volume in PlayerPrefsPlus, which is also the Setting of its SoundGroup.
  static const char* Setting(SoundType type);

  // Loads MasterVolume_ at the start of the game.
  static void InitializeSoundManager() { MasterVolume_ = Volume(SoundType::Master); }
  static inline float MasterVolume_ = 1;

  static std::vector<Ref<SoundClip>> DownloadedClips();  // in place of the game's, and those of bundles

  // Plays a clip once from a new scene object, which stays in the scene.
  static SoundSource& PlaySound(Ref<SoundClip> clip);
};

}  // namespace Vantor
