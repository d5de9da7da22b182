#pragma once
#include "engine/audio/sound_source.h"
#include "game/names.h"

namespace Vantor {

// Sounds of moves that have no effect of their own, as an answer to the player's swipe. Sits on an object below the
// runner.
class MoveSounds final : public Component {
 public:
  static void Describe(TypeBuilder<MoveSounds>& type);
  void OnStart() override;

 private:
  void Play(const Ref<SoundClip>& sound);

  Ref<SoundSource> Sounds_;
  Ref<SoundClip> LaneSound_;  // plays when a lane change starts
  Ref<SoundClip> DropSound_;  // plays when the runner drops out of a jump
  Ref<SoundClip> LandSound_;
  Ref<SoundClip> BendSound_;  // plays when the runner turns at a corner
  Ref<SoundClip> StepSound_;
};

}  // namespace Vantor
