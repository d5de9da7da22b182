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
  void SetLayer(int layer, float volume);  // fades one layer of the clip to that volume, 0 to 1, in LayerTime
  float Loudness() const;  // current loudness, 0 to 1, for meters
  void PlayOneShot(Ref<SoundClip> clip, float volume = 1);  // does not end the sounds that it plays already
  // Called by wired events: "call": "PlayClip", "with": "sounds/coin".
  void PlayClip(Ref<SoundClip> clip) { PlayOneShot(clip); }

  Ref<SoundClip> Clip;
  Ref<SoundGroup> Group;  // null: only its own volume counts
  float Volume = 1;  // 0 to 1
  float Pitch = 1;  // 2 is an octave up and twice as fast
  float Pan = 0;  // -1 left to 1 right, for flat sounds
  float SpatialBlend = 0;  // 0 flat, 1 from where the object is; clips in stereo are always flat
  float NearDistance = 4;  // metres up to which it has its full volume
  float FarDistance = 60;  // metres from which it is silent
  float LayerTime = 2;  // seconds in which a layer fades from silence to full volume
  bool Loop = false;
  bool PlayOnStart = false;  // true: plays at each OnEnable

 private:
  friend class Sound;
  float LayerVolume(int layer) const;
  std::vector<float> layers_;  // volumes to fade to; layers beyond its end are silent
};

// The place from which the player hears, usually on the camera. Of several, the one enabled last counts.
class SoundListener final : public Component {
 public:
  void OnEnable() override;
};

}  // namespace engine
