/*
 * Plays one-shot sounds through a single sound source in answer to events of the runner above this
 * object. OnStart makes all the subscriptions, with this component as their owner.
 */
#include "game/runner/body/move_sounds.h"

#include "game/runner/body/runner_pawn_animation_events.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

void MoveSounds::Describe(TypeBuilder<MoveSounds>& type) {
  type.Field("Sounds", &MoveSounds::Sounds_)
      .Field("LaneSound", &MoveSounds::LaneSound_)
      .Field("DropSound", &MoveSounds::DropSound_)
      .Field("LandSound", &MoveSounds::LandSound_)
      .Field("BendSound", &MoveSounds::BendSound_)
      .Field("StepSound", &MoveSounds::StepSound_);
}

void MoveSounds::OnStart() {
  const Ref runner = Owner().FindInParents<RunnerPawnExtension>();
  runner->OnLaneChangeStarted.Add(this, [this](LaneChangeDirection) { Play(LaneSound_); });
  runner->OnFastFallDetected.Add(this, [this] { Play(DropSound_); });
  runner->OnLandEvent.Add(this, [this] { Play(LandSound_); });
  runner->OnRunnerTakingTurn.Add(this, [this](bool begins, LaneChangeDirection) {
    // The event also comes with false, which stays silent.
    if (begins) Play(BendSound_);
  });
  // Footsteps come from the clips of a body, so they can be subscribed to only once a body is set.
  runner->OnBodySet.Add(this, [this, runner](RunnerPawnBodyWrapper& body) {
    for (Event<>* footDown : {&body.AnimationEvents->LeftFootDown, &body.AnimationEvents->RightFootDown}) {
      footDown->Add(this, [this, runner] {
        // Read at each step, so that switching footsteps on or off works at once.
        if (runner->FootstepsEnabled) Play(StepSound_);
      });
    }
  });
}

void MoveSounds::Play(const Ref<SoundClip>& sound) { Sounds_->PlayOneShot(sound); }

}  // namespace Vantor
