#pragma once
#include "engine/audio/sound_source.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::Pets {

// Plays the sounds of a pet. Sits beside its animator: all pets share the same clips, whose events call these
// operations by name.
class AnimEventsPetsSfx final : public Component {
 public:
  static void Describe(TypeBuilder<AnimEventsPetsSfx>& type) {
    using Self = AnimEventsPetsSfx;
    type.Field("Sounds", &Self::Sounds_)
        .Field("Call", &Self::Call_)
        .Field("Wings", &Self::Wings_)
        .Field("ActionEnd", &Self::ActionEnd_)
        .Operation("PetFlapSfx", &Self::PetFlapSfx)
        .Operation("PetIdleBreakerSfx", &Self::PetIdleBreakerSfx)
        .Operation("PetActionSfx", &Self::PetActionSfx)
        .Operation("PetActionEndSfx", &Self::PetActionEndSfx);
  }
  void PetFlapSfx() { Play(Wings_); }
  void PetIdleBreakerSfx() { Play(Call_, 0.5f); }  // quiet call while idling
  void PetActionSfx() { Play(Call_); }  // loud call when the pet is ready or activated
  void PetActionEndSfx() { Play(ActionEnd_); }

 private:
  void Play(const Ref<SoundClip>& clip, float volume = 1) {
    if (Sounds_ && clip) Sounds_->PlayOneShot(clip, volume);
  }

  Ref<SoundSource> Sounds_;
  Ref<SoundClip> Call_, Wings_, ActionEnd_;  // Wings_ is a single beat; each may be null
};

}  // namespace Vantor::Pets
