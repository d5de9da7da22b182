/*
 * Throws the runner up from a pad, and speeds up time when the runner breaks off the flight. The
 * trigger callbacks record whether the runner is inside the volume; a fast fall detected there
 * raises the time scale, and a routine resets it on landing. Scale changes go through
 * SetTimeScale, which keeps isFast_ in step.
 */
#include "game/perks/on_the_road/perk_choice_jump.h"

#include "engine/physics/collider.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/service_locator.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::PerkChoice {

void PerkChoiceJumpPad::Describe(TypeBuilder<PerkChoiceJumpPad>& type) {
  type.Field("ForceJump", &PerkChoiceJumpPad::ForceJump_)
      .Field("BlocksLaneChanging", &PerkChoiceJumpPad::BlocksLaneChanging_)
      .Field("Used", &PerkChoiceJumpPad::Used_);
}
void PerkChoiceJumpPad::HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo&) {
  pawn.ForceJump(ForceJump_);
  Used_();
}

void CheckRunnerState::Describe(TypeBuilder<CheckRunnerState>& type) {
  type.Field("InterruptionSpeed", &CheckRunnerState::InterruptionSpeed_);
}

void CheckRunnerState::OnStart() { StartRoutine(ListenToRunner()); }
Routine CheckRunnerState::ListenToRunner() {
  // The stretch can start before there is a pawn to subscribe to.
  co_await Until([] { return IRunnerGameLifetime::ActiveInstancePawn() != nullptr; });
  IRunnerGameLifetime::ActiveInstancePawn()->OnFastFallDetected.Add(this, &CheckRunnerState::OnPerkChoiceInterrupted);
}

void CheckRunnerState::OnTriggerEnter(Collider& other) {
  if (other.Owner().FindInParents<RunnerPawnExtension>()) runnerInTrigger_ = true;
}
void CheckRunnerState::OnTriggerExit(Collider& other) {
  if (other.Owner().FindInParents<RunnerPawnExtension>()) runnerInTrigger_ = false;
}

void CheckRunnerState::OnPerkChoiceInterrupted() {
  // Outside the volume a fast fall is an ordinary move. If isFast_ is set, a routine is already
  // waiting for the landing, and a second one would be superfluous.
  if (!runnerInTrigger_ || isFast_) return;
  SetTimeScale(InterruptionSpeed_);
  StartRoutine(CheckIfPlayerLanded());
}

Routine CheckRunnerState::CheckIfPlayerLanded() {
  co_await Until([] {
    const auto* const runner = IRunnerGameLifetime::ActiveInstancePawn();
    // A runner that no longer exists ends the wait too, or time would stay fast.
    return !runner || runner->IsGrounded();
  });
  SetTimeScale(1);
}

// The stretch may be removed before the runner has landed, so normal speed is restored here.
void CheckRunnerState::OnDisable() {
  runnerInTrigger_ = false;
  if (isFast_) SetTimeScale(1);
}

void CheckRunnerState::SetTimeScale(float scale) {
  isFast_ = scale != 1;
  if (auto* const time = ServiceLocator::Find<ITimeScaleManager>()) time->SetTimeScale(scale);
}

}  // namespace Vantor::PerkChoice
