/*
 * Passes the calls on a sound asset to the AudioManager, with the asset's InstanceId as the key of
 * its source. Each call looks the manager up anew through Player, and does nothing if there is no
 * manager or the box has no clips.
 */
#include "game/sound/audio_sfx.h"

#include "engine/loop/time.h"
#include "framework/objects/service_locator.h"
#include "game/sound/audio_manager.h"

namespace Vantor {

static constexpr int SoundMaxAllowedInSequence = 50;
static constexpr float SoundPitchIncrementAmount = 0.03f, SoundBasePitch = 0.5f;
static constexpr double LongestPause = 0.5;  // seconds between two calls in a row

void AudioSfx::Describe(TypeBuilder<AudioSfx>& type) {
  type.Field("AudioBox", &AudioSfx::AudioBox_)
      .Operation("PlayAudio", &AudioSfx::PlayAudio)
      .Operation("PlayAudioOneShot", &AudioSfx::PlayAudioOneShot)
      .Operation("StopAudio", &AudioSfx::StopAudio)
      .Operation("PlayWithPitchIncrease", &AudioSfx::PlayWithPitchIncrease);
}

// The AudioManager is missing early in the start of the game, and in samples.
AudioManager* AudioSfx::Player() const {
  return AudioBox_.AudioClips.empty() ? nullptr : ServiceLocator::Find<AudioManager>();
}

void AudioSfx::PlayAudio() {
  if (AudioManager* const player = Player()) player->PlaySFX(AudioBox_, InstanceId());
}
void AudioSfx::PlayAudioOneShot() {
  if (AudioManager* const player = Player()) player->PlaySFXOneShot(AudioBox_, InstanceId());
}
void AudioSfx::StopAudio() {
  if (AudioManager* const player = Player()) player->StopSFXById(InstanceId());
}

void AudioSfx::PlayWithPitchIncrease() {
  // The first call after a longer pause has step 0 and pitch 0.5, the next 0.53, and the fiftieth
  // in a row 0.5 + 0.03 * 49 = 1.97. The fifty-first starts again at 0.5.
  SoundsSequenceID_ = Time::Now() - TimeWhenPlayed_ > LongestPause ? 0 : SoundsSequenceID_ + 1;
  TimeWhenPlayed_ = Time::Now();
  const int step = SoundsSequenceID_ % SoundMaxAllowedInSequence;
  AudioBox_.Pitch = SoundBasePitch + SoundPitchIncrementAmount * static_cast<float>(step);
  PlayAudio();
}

}  // namespace Vantor
