/*
 * Makes functions of AudioManager available as named operations. Apart from PlaySFX, they go
 * through Call, which looks the manager up anew each time and does nothing if there is none.
 */
#include "game/sound/audio_events.h"

#include "framework/objects/service_locator.h"
#include "game/sound/audio_manager.h"

namespace Vantor {

void AudioEvents::Describe(TypeBuilder<AudioEvents>& type) {
  type.Operation("UpdateMusicVolume", &AudioEvents::UpdateMusicVolume)
      .Operation("UpdateSFXVolume", &AudioEvents::UpdateSFXVolume)
      .Operation("MuteVolume", &AudioEvents::MuteVolume)
      .Operation("UpdateCurrentMusic", &AudioEvents::UpdateCurrentMusic)
      .Operation("PauseMusic", &AudioEvents::PauseMusic)
      .Operation("PlaySFX", &AudioEvents::PlaySFX)
      .Operation("NormalSnapshot", &AudioEvents::NormalSnapshot)
      .Operation("ActiveLowPass", &AudioEvents::ActiveLowPass)
      .Operation("ActivePauseEffect", &AudioEvents::ActivePauseEffect)
      .Operation("BatSoundSnapshot", &AudioEvents::BatSoundSnapshot);
}

// A is deduced from the method and B from the arguments, so their types may differ as long as they
// convert. Default arguments do not apply through a pointer to a method, so every argument must be
// passed.
template <class... A, class... B>
static void Call(void (AudioManager::*method)(A...), B... arguments) {
  if (auto* const manager = ServiceLocator::Find<AudioManager>()) (manager->*method)(arguments...);
}

void AudioEvents::UpdateMusicVolume(float value) { Call(&AudioManager::SetVolume, value, SoundType::Music); }
void AudioEvents::UpdateSFXVolume(float value) { Call(&AudioManager::SetVolume, value, SoundType::Effects); }
// Acts on Master, whereas the two volume operations above name Music and Effects.
void AudioEvents::MuteVolume(bool value) { Call(&AudioManager::MuteVolume, value, SoundType::Master); }
void AudioEvents::UpdateCurrentMusic(GameState::CurrentGameStateEnum place) {
  Call(&AudioManager::UpdateCurrentMusic, place);
}
void AudioEvents::PauseMusic(bool value) { Call(&AudioManager::PauseMusic, value); }
// A static function, so it needs no manager from Call.
void AudioEvents::PlaySFX(const std::string& id) { AudioManager::PlaySFXById(id); }

void AudioEvents::NormalSnapshot() { Call(&AudioManager::ActiveNormalSnapshot); }
void AudioEvents::ActiveLowPass(bool value) { Call(&AudioManager::ActiveLowPass, value); }
void AudioEvents::ActivePauseEffect(bool value) { Call(&AudioManager::ActivePauseEffect, value); }
void AudioEvents::BatSoundSnapshot(bool value) { Call(&AudioManager::ActiveBatSound, value); }

}  // namespace Vantor
