#pragma once
#include "game/sound/audio_box.h"

namespace Vantor {

// A sound that buttons, animations and things on the road hold on to. All who play it share one source.
//   {"type": "AudioSfx", "AudioBox": {"AudioClips": ["sounds/press"], "MixerGroup": "sounds/groups/screens"}}
class AudioSfx final : public DataAsset {
 public:
  static void Describe(TypeBuilder<AudioSfx>& type);
  void PlayAudio();  // from its start, also when it plays already
  void PlayAudioOneShot();  // beside whatever it plays
  void StopAudio();
  void PlayWithPitchIncrease();  // higher each time that follows soon after another

 private:
  Vantor::AudioBox AudioBox_;
  int SoundsSequenceID_ = 0;  // how many have followed each other
  double TimeWhenPlayed_ = 0;  // game time
  std::uint64_t FrameWhenPlayed_ = 0;  // as a one-shot
};

}  // namespace Vantor
