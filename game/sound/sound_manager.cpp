/*
 * Keeps the player's volumes in PlayerPrefsPlus, one key for each sound type, and finds or plays
 * single clips outside the AudioManager.
 */
#include "game/sound/sound_manager.h"

#include "engine/data/assets.h"
#include "engine/objects/world.h"
#include "engine/storage/replaced_assets.h"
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
  // Until the player has stored a volume, effects are at 0.5 and the others at 1.
  return PlayerPrefsPlus::GetFloat(Setting(type), type == SoundType::Effects ? 0.5f : 1);
}
void SoundManager::SetVolume(SoundType type, float volume) { PlayerPrefsPlus::SetFloat(Setting(type), volume); }

std::vector<Ref<SoundClip>> SoundManager::DownloadedClips() {
  std::vector<Ref<SoundClip>> clips;
  for (const std::string& file : NamesOfReplacedAssets()) {
    // Cuts the extension, so "sounds/press.ogg" is looked up as "sounds/press"; a name without a
    // dot stays whole. Files that are not clips are skipped.
    if (auto* const clip = assets->Find<SoundClip>(file.substr(0, file.rfind('.')))) clips.push_back(clip);
  }
  return clips;
}

SoundSource& SoundManager::PlaySound(Ref<SoundClip> clip) {
  auto& source = world->Create("Audio: " + clip->Name()).Add<SoundSource>();
  source.PlayOneShot(std::move(clip));
  return source;
}

}  // namespace Vantor
