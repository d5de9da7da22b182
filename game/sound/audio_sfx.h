#pragma once
#include "game/sound/audio_box.h"

namespace Vantor {

// A sound as an asset, which data names as a target: {"target": "audio/sfx/gift", "call": "PlayAudioOneShot"}. It plays
// on a source of the AudioManager, so it rings out also when the object that has called it is gone.
//   {"type": "AudioSfx", "AudioBox": {"AudioClips": ["sounds/press"], "MixerGroup": "sounds/groups/screens"}}
class AudioSfx final : public DataAsset {
 public:
  static void Describe(TypeBuilder<AudioSfx>& type);
  void PlayAudio();  // restarts the sound if it is already playing
  void PlayAudioOneShot();  // overlaps earlier calls
  void StopAudio();
  void PlayWithPitchIncrease();  // raises the pitch a little with each call within half a second of the last

 private:
  class AudioManager* Player() const;  // null while nothing can play this sound
  Vantor::AudioBox AudioBox_;
  int SoundsSequenceID_ = 0;  // number of calls in a row
  double TimeWhenPlayed_ = 0;  // game time of the last call
};

}  // namespace Vantor
