#pragma once
#include "game/sound/audio_box.h"

namespace Vantor {

// A sound as an asset, which data names as a target: {"target": "audio/sfx/gift", "call": "PlayAudioOneShot"}. It plays
// on a source of the AudioManager, so it rings out also when the object that has called it is gone.
//   {"type": "AudioSfx", "AudioBox": {"AudioClips": ["sounds/press"], "MixerGroup": "sounds/groups/screens"}}
class AudioSfx final : public DataAsset {
 public:
  static void Describe(TypeBuilder<AudioSfx>& type);
  void PlayAudio();  // restarts it when it plays already
  void PlayAudioOneShot();  // overlaps its earlier calls, but those of the same frame count once
  void StopAudio();
  void PlayWithPitchIncrease();  // a little higher with each call within half a second of the last

 private:
  Vantor::AudioBox AudioBox_;
  int SoundsSequenceID_ = 0;  // calls in a row
  double TimeWhenPlayed_ = 0;  // game time
  std::uint64_t FrameWhenPlayed_ = 0;  // by PlayAudioOneShot
};

}  // namespace Vantor
