#pragma once
#include "engine/audio/sound_clip.h"
#include "engine/objects/component.h"

namespace engine {

class SoundGroup;

// Plays sounds where its object is.
class SoundSource : public Component {
 public:
  static void Describe(TypeBuilder<SoundSource>& type);

  void Play();  // from the start, or on from where it was paused
  void Pause();
  void Stop();
  bool IsPlaying() const;
  void PlayOneShot(Ref<SoundClip> clip, float volume = 1);  // beside whatever plays already

  Ref<SoundClip> Clip;
  Ref<SoundGroup> Group;   // whose volume it shares; none: only the master volume
  float Volume = 1;        // 0 to 1
  float Pitch = 1;         // 2 is an octave up and twice as fast
  float Pan = 0;           // -1 left to 1 right, for flat sounds
  float SpatialBlend = 0;  // 0 flat, 1 from where the object is
  bool Loop = false;
  bool PlayOnStart = false;
};

}  // namespace engine
