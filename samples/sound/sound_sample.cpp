/*
 * Plays effects and layered music when its operations are called, and draws a moving history of
 * the loudness. OnStart builds the bars that OnUpdate needs. The three operations for the running
 * music change only a counter or a flag, from which SetLayers derives all eight layer volumes.
 * Pausing blends mixer snapshots over several frames.
 */
#include "samples/sound/sound_sample.h"

#include <algorithm>
#include <cmath>

#include "engine/data/assets.h"
#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/scenes/scenes.h"

namespace samples {

using namespace engine;

void SoundSample::Describe(TypeBuilder<SoundSample>& type) {
  type.Field("Mixer", &SoundSample::mixer_)
      .Field("Normal", &SoundSample::normal_)
      .Field("Pause", &SoundSample::pause_)
      .Field("Coins", &SoundSample::coins_)
      .Field("Effects", &SoundSample::effects_)
      .Field("Music", &SoundSample::music_)
      .Field("Title", &SoundSample::title_)
      .Field("Meter", &SoundSample::meter_)
      .Field("MeterBar", &SoundSample::meterBar_)
      .Operation("TakeCoin", &SoundSample::TakeCoin)
      .Operation("PlayNext", &SoundSample::PlayNext)
      .Operation("RunFaster", &SoundSample::RunFaster)
      .Operation("EnterNextLand", &SoundSample::EnterNextLand)
      .Operation("WakeGharrow", &SoundSample::WakeGharrow)
      .Operation("SetPaused", &SoundSample::SetPaused)
      .Operation("SetMusicVolume", &SoundSample::SetMusicVolume)
      .Operation("SetEffectsVolume", &SoundSample::SetEffectsVolume);
}

void SoundSample::OnStart() {
  current_ = normal_;
  SetLayers();
  for (int i = 0; i < 41; ++i) levels_.push_back(Instantiate(*meterBar_, meter_.Get()).Find<Image>());
}

void SoundSample::OnUpdate() {
  float power = 0;
  for (const SoundSource* source : scenes->FindAll<SoundSource>()) power += std::pow(source->Loudness(), 2.f);
  // Goes upwards so that each bar copies the next one before that is overwritten.
  for (std::size_t i = 0; i + 1 < levels_.size(); ++i) levels_[i]->SetFillAmount(levels_[i + 1]->FillAmount());
  // Two sources at 0.3 give sqrt(0.18) * 2, about 0.85. Silence still fills 0.02 of the bar.
  levels_.back()->SetFillAmount(std::clamp(std::sqrt(power) * 2, 0.02f, 1.f));
}

void SoundSample::TakeCoin() {
  constexpr int Scale[] = {0, 2, 4, 7, 9, 12, 14, 16, 19, 21, 24};  // semitones
  climbed_ = Time::Now() - lastCoin_ < 0.6 ? std::min<int>(climbed_ + 1, std::size(Scale) - 1) : 0;
  lastCoin_ = Time::Now();
  // Semitone 12 means pitch 1: the first coin plays at 0.5, the sixth at 1, the eleventh and later
  // ones at 2.
  coins_->Pitch = std::exp2(static_cast<float>(Scale[climbed_] - 12) / 12);
  coins_->PlayOneShot(coins_->Clip);
}

void SoundSample::PlayNext() {
  std::vector<std::string> sounds = assets->Addresses();
  std::erase_if(sounds, [](const std::string& address) {
    return !address.starts_with("sounds/") || address.starts_with("sounds/music/") || !assets->Find<SoundClip>(address);
  });
  // The list is rebuilt on each call, so next_ just counts on: with 5 sounds, the sixth call wraps
  // to index 0.
  const std::string& sound = sounds[next_++ % sounds.size()];
  title_->SetText(sound.substr(sound.find('/') + 1));
  effects_->PlayOneShot(assets->Find<SoundClip>(sound));
}

void SoundSample::RunFaster() {
  speed_ = (speed_ + 1) % 4;
  SetLayers();
}
void SoundSample::EnterNextLand() {
  land_ = (land_ + 1) % 3;
  SetLayers();
}
void SoundSample::WakeGharrow() {
  chased_ = !chased_;
  SetLayers();
}

// Layers 0 to 2 of the running music are for speed, 3 to 5 for the lands, 6 and 7 for the chase.
void SoundSample::SetLayers() {
  // At speed_ 2, layers 0 and 1 sound and layer 2 is silent, while exactly one land's layer
  // sounds.
  for (int i = 0; i < 3; ++i) {
    music_->SetLayer(i, speed_ > i ? 1.f : 0.f);
    music_->SetLayer(3 + i, land_ == i ? 1.f : 0.f);
  }
  for (const int drums : {6, 7}) music_->SetLayer(drums, chased_ ? 1.f : 0.f);
}

void SoundSample::SetPaused(bool paused) { StartRoutine(blending_, BlendTo(paused ? pause_ : normal_)); }

Routine SoundSample::BlendTo(Ref<SoundSnapshot> snapshot) {
  // The target becomes current_ when the blend begins, so a later blend starts from it.
  const Ref<SoundSnapshot> from = std::exchange(current_, snapshot);
  for (float way = 0; way < 1; way += Time::UnscaledDelta() / 0.4f) {
    const SoundMixer::Weighted both[] = {{from, 1 - way}, {snapshot, way}};
    mixer_->Blend(both);
    co_await NextFrame();
  }
  // The loop ends without showing a weight of 1, so this sets the snapshot fully.
  const SoundMixer::Weighted all[] = {{snapshot, 1}};
  mixer_->Blend(all);
}

// Zero has no logarithm, so 0.0001 is the floor, at -80 dB; 0.5 gives about -6 dB.
static float Decibels(float volume) { return 20 * std::log10(std::clamp(volume, 0.0001f, 1.f)); }
void SoundSample::SetMusicVolume(float volume) { mixer_->SetVolume("MusicVolume", Decibels(volume)); }
void SoundSample::SetEffectsVolume(float volume) { mixer_->SetVolume("SFXVolume", Decibels(volume)); }

}  // namespace samples
