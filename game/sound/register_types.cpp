/*
 * Registers the sound components, assets and boot steps under the names that data gives as their
 * "type".
 */
#include "engine/data/register.h"
#include "game/sound/audio_events.h"
#include "game/sound/audio_manager.h"
#include "game/sound/running_music.h"
#include "game/sound/sound_boot_steps.h"
#include "game/sound/sound_players.h"

template <>
void engine::RegisterFolder<"game/sound">() {
  using namespace Vantor;
  // Each name equals that of its class, letter for letter. Data refers to the string, so renaming
  // a class must leave the string alone or change the data too.
  Register<AudioEvents>("AudioEvents");
  Register<AudioManager>("AudioManager");
  Register<AudioSfx>("AudioSfx");
  Register<AudioTable>("AudioTable");
  Register<InitializeAudioMangerBootStep>("InitializeAudioMangerBootStep");
  Register<InitializeSoundManagerBootStep>("InitializeSoundManagerBootStep");
  Register<MusicOfItsOwn>("MusicOfItsOwn");
  Register<PlayAudioClip>("PlayAudioClip");
  Register<PlayAudioOnClicks>("PlayAudioOnClicks");
  Register<PlayAudioOnEvents>("PlayAudioOnEvents");
  Register<PlayAudioWithTriggers>("PlayAudioWithTriggers");
  Register<RunningMusic>("RunningMusic");
  Register<SceneMusicController>("SceneMusicController");
}
