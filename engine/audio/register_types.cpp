/*
 * Registers the components and assets of sound under the names given here as strings, and hands
 * the sound object to KeepWhileRunning at the end.
 */
#include "engine/audio/music_player.h"
#include "engine/audio/sound.h"
#include "engine/audio/sound_mixer.h"
#include "engine/data/register.h"

template <>
void engine::RegisterFolder<"engine/audio">() {
  Register<SoundVoice>("SoundVoice");
  Register<SoundClip>("SoundClip");
  Register<SoundGroup>("SoundGroup");
  Register<SoundSnapshot>("SoundSnapshot");
  Register<SoundMixer>("SoundMixer");
  Register<SoundSource>("SoundSource");
  Register<SoundListener>("SoundListener");
  Register<MusicPlayer>("MusicPlayer");
  KeepWhileRunning<sound>();
}
