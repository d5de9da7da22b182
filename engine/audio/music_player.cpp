/*
 * Cross-fades music between two looping SoundSources on its own object. decks_[0] always holds the
 * current piece and decks_[1] the one that fades out; Play swaps them, and OnUpdate moves levels_
 * towards 1 and 0.
 */
#include "engine/audio/music_player.h"

#include <cmath>

#include "engine/audio/sound_mixer.h"
#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"

namespace engine {

void MusicPlayer::Describe(TypeBuilder<MusicPlayer>& type) {
  type.Field("First", &MusicPlayer::First_)
      .Field("Group", &MusicPlayer::Group_)
      .Field("Volume", &MusicPlayer::Volume_)
      .Field("FadeTime", &MusicPlayer::FadeTime_)
      .Operation("Play", &MusicPlayer::Play);
}

void MusicPlayer::OnCreate() {
  for (auto& deck : decks_) {
    deck = &Owner().Add<SoundSource>([this](SoundSource& source) {
      source.Group = Group_;
      source.Loop = true;
      source.Volume = 0;
    });
  }
}

void MusicPlayer::OnStart() {
  if (First_) Play(First_);
}

void MusicPlayer::Play(Ref<SoundClip> music) {
  if (music == decks_[0]->Clip) return;
  // The levels change places with their decks, so neither volume jumps. If a third piece comes
  // during a fade, the one that was fading out is cut off below.
  std::swap(decks_[0], decks_[1]);
  std::swap(levels_[0], levels_[1]);
  if (music == decks_[0]->Clip && decks_[0]->IsPlaying()) return;  // it was still fading out
  decks_[0]->Stop();
  decks_[0]->Clip = music;
  decks_[0]->Volume = levels_[0] = 0;
  if (music) decks_[0]->Play();
}

void MusicPlayer::SetLayer(int layer, float volume) {
  for (auto& deck : decks_) deck->SetLayer(layer, volume);
}

void MusicPlayer::OnUpdate() {
  // A FadeTime of 0 gives a step of 1, the whole way in one frame.
  const float step = FadeTime_ > 0 ? Time::UnscaledDelta() / FadeTime_ : 1;
  for (std::size_t i = 0; i < decks_.size(); ++i) {
    levels_[i] = MoveTowards(levels_[i], i == 0 ? 1 : 0, step);
    decks_[i]->Volume = Volume_ * std::sqrt(levels_[i]);  // equal power: a cross-fade has no dip
    if (i > 0 && levels_[i] == 0) decks_[i]->Stop();
  }
}

}  // namespace engine
