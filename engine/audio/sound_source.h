#pragma once
#include "engine/audio/sound_clip.h"
#include "engine/objects/component.h"

namespace engine {

class SoundGroup;

// Plays sounds where its object is.
class SoundSource final : public Component {
 public:
  static void Describe(TypeBuilder<SoundSource>& type);
  void OnEnable() override;
  void OnDisable() override;
  void OnRenew(const Component& original) override;

  void Play();  // from the start, or on from where it was paused
  void Pause();
  void Stop();
  bool IsPlaying() const;
  void SetLayer(int layer, float volume);  // of the clip's layers, 0 to 1: fades there in LayerTime
  float Loudness() const;  // of all it plays at this moment, 0 to 1: for meters
  void PlayOneShot(Ref<SoundClip> clip, float volume = 1);  // beside whatever plays already
  void PlayClip(Ref<SoundClip> clip) { PlayOneShot(clip); }  // for data: "call": "PlayClip", "with": "sounds/coin"

  Ref<SoundClip> Clip;
  Ref<SoundGroup> Group;  // whose volume it shares
  float Volume = 1;  // 0 to 1
  float Pitch = 1;  // 2 is an octave up and twice as fast
  float Pan = 0;  // -1 left to 1 right, for flat sounds
  float SpatialBlend = 0;  // 0 flat, 1 from where the object is; clips in stereo are always flat
  float NearDistance = 4;  // metres: as loud as it gets
  float FarDistance = 60;  // metres: nothing is left
  float LayerTime = 2;  // seconds in which a layer of the clip comes or goes
  bool Loop = false;
  bool PlayOnStart = false;  // whenever it is switched on

 private:
  friend class Sound;
  float LayerVolume(int layer) const;
  std::vector<float> layers_;  // how loud each shall be; those beyond its end are silent
};

// The ears, on the camera. Of several the latest one enabled hears.
class SoundListener final : public Component {
 public:
  void OnEnable() override;
};

}  // namespace engine
