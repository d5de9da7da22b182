/*
 * Passes the calls of a component on to the global Sound, which owns the voices; the source keeps
 * only its settings and the volumes that its layers fade to. That Sound must exist before a source
 * is enabled, played or disabled, as it is used without a check. Starting needs an active and
 * enabled source, and disabling ends everything it plays, one-shots included.
 */
#include "engine/audio/sound_source.h"

#include "engine/audio/sound.h"
#include "engine/audio/sound_mixer.h"

namespace engine {

void SoundSource::Describe(TypeBuilder<SoundSource>& type) {
  type.Field("Clip", &SoundSource::Clip)
      .Field("Group", &SoundSource::Group)
      .Field("Volume", &SoundSource::Volume)
      .Field("Pitch", &SoundSource::Pitch)
      .Field("Pan", &SoundSource::Pan)
      .Field("SpatialBlend", &SoundSource::SpatialBlend)
      .Field("NearDistance", &SoundSource::NearDistance)
      .Field("FarDistance", &SoundSource::FarDistance)
      .Field("LayerTime", &SoundSource::LayerTime)
      .Field("Loop", &SoundSource::Loop)
      .Field("PlayOnStart", &SoundSource::PlayOnStart)
      .Operation("Play", &SoundSource::Play)
      .Operation("Pause", &SoundSource::Pause)
      .Operation("Stop", &SoundSource::Stop)
      .Operation("PlayClip", &SoundSource::PlayClip);
}

void SoundSource::OnEnable() {
  if (PlayOnStart) Play();
}
void SoundSource::OnDisable() { sound->StopAll(*this); }
void SoundSource::OnRenew(const Component& original) {
  TakeFieldsOf(original);
  // Not one of the fields in Describe, so it is cleared separately: all layers are silent again.
  layers_.clear();
}

void SoundSource::Play() {
  if (ActiveAndEnabled()) sound->Play(*this);
}
void SoundSource::Pause() { sound->Pause(*this); }
void SoundSource::Stop() { sound->Stop(*this); }
bool SoundSource::IsPlaying() const { return sound->IsPlaying(*this); }
void SoundSource::SetLayer(int layer, float volume) {
  const auto index = static_cast<std::size_t>(layer);
  // Fills gaps with silence: a first SetLayer(2, 0.5) leaves 0, 0, 0.5. The layer must not be
  // negative.
  if (layers_.size() <= index) layers_.resize(index + 1);
  layers_[index] = volume;
}
float SoundSource::LayerVolume(int layer) const {
  // The cast turns a negative layer into a huge number, which gives 0 like any layer that was not
  // set.
  return static_cast<std::size_t>(layer) < layers_.size() ? layers_[static_cast<std::size_t>(layer)] : 0;
}
float SoundSource::Loudness() const { return sound->LoudnessOf(*this); }
void SoundSource::PlayOneShot(Ref<SoundClip> clip, float volume) {
  if (ActiveAndEnabled()) sound->PlayOneShot(*this, clip, volume);
}

void SoundListener::OnEnable() { sound->listener_ = this; }

}  // namespace engine
