/*
 * Compares the power's effect and the runner's footing each frame, and switches an object and its
 * particles when the answer changes.
 */
#include "game/runner/body/only_in_the_air.h"

#include "framework/objects/part_of.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

void OnlyInTheAir::Describe(TypeBuilder<OnlyInTheAir>& type) {
  type.Field("Thing", &OnlyInTheAir::Thing_).Field("Air", &OnlyInTheAir::Air_);
}

void OnlyInTheAir::OnStart() { effect_ = &PartOf<FX>(Owner()); }

void OnlyInTheAir::OnUpdate() {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  // Without a runner the effect counts as in the air.
  Show(effect_->IsPlaying() && !(runner && runner->IsOnGround()));
}

void OnlyInTheAir::Show(bool on) {
  // Stores the new state and stops if it is the old one, so that Play isn't called anew each
  // frame.
  if (std::exchange(isShown_, on) == on) return;
  Thing_->SetActive(on);
  if (on) {
    Air_->Play();
  } else {
    Air_->Stop();
  }
}

}  // namespace Vantor
