#pragma once
#include "engine/audio/sound_source.h"
#include "game/names.h"

namespace Vantor {

// What one hears of the moves of the runner above it that nothing else tells of: they answer the player's fingers.
class MoveSounds final : public Component {
 public:
  static void Describe(TypeBuilder<MoveSounds>& type);
  void OnStart() override;

 private:
  void Play(const Ref<SoundClip>& sound);

  Ref<SoundSource> Sounds_;
  Ref<SoundClip> LaneSound_;  // a sidestep begins
  Ref<SoundClip> DropSound_;  // out of a jump
  Ref<SoundClip> LandSound_;
  Ref<SoundClip> BendSound_;  // round a corner
};

}  // namespace Vantor
