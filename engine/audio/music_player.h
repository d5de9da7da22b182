#pragma once
#include <array>

#include "engine/audio/sound_source.h"

namespace engine {

// One piece of music at a time, each fading into the next. Goes on in a pause.
class MusicPlayer final : public Component {
 public:
  static void Describe(TypeBuilder<MusicPlayer>& type);
  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;

  void Play(Ref<SoundClip> music);  // what plays already plays on; none: fades out
  Ref<SoundClip> Current() const { return decks_[0]->Clip; }
  void SetLayer(int layer, float volume);  // of all that is played from now on, see SoundClip::Layers

 private:
  Ref<SoundClip> First_;  // played from the start
  Ref<SoundGroup> Group_;  // whose volume it shares
  float Volume_ = 1;  // 0 to 1
  float FadeTime_ = 1.5f;  // seconds from one piece to the next

  std::array<Ref<SoundSource>, 2> decks_;  // what plays, and what fades out
  std::array<float, 2> levels_{};
};

}  // namespace engine
