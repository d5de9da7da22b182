#include "game/sound/sound_manager.h"

#include "framework/files/player_prefs_plus.h"

namespace Vantor {

const char* SoundManager::Setting(SoundType type) {
  switch (type) {
    case SoundType::Music: return "MusicVolume";
    case SoundType::Effects: return "SFXVolume";
    case SoundType::Master: break;
  }
  return "MasterVolume";
}

float SoundManager::Volume(SoundType type) {
  return PlayerPrefsPlus::GetFloat(Setting(type), type == SoundType::Effects ? 0.5f : 1);
}
void SoundManager::SetVolume(SoundType type, float volume) { PlayerPrefsPlus::SetFloat(Setting(type), volume); }

}  // namespace Vantor
