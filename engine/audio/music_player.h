#pragma once
#include <array>

#include "engine/audio/sound_source.h"

namespace engine {

// Plays one piece of music at a time and fades from each into the next, also while the game is paused.
class MusicPlayer final : public Component {
 public:
  static void Describe(TypeBuilder<MusicPlayer>& type);
  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;

  void Play(Ref<SoundClip> music);  // null fades out; the piece that plays already goes on
  Ref<SoundClip> Current() const { return decks_[0]->Clip; }
  void SetLayer(int layer, float volume);  // 0 to 1; holds for later pieces, too. See SoundClip::Layers

 private:
  Ref<SoundClip> First_;  // played when the component starts
  Ref<SoundGroup> Group_;  // mixes the music
  float Volume_ = 1;  // 0 to 1
  float FadeTime_ = 1.5f;  // seconds from one piece to the next

  std::array<Ref<SoundSource>, 2> decks_;  // the piece that plays, and the one that fades out
  std::array<float, 2> levels_{};
};

}  // namespace engine
