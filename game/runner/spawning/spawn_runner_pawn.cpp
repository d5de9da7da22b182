/*
 * Completes a spawned runner: he gets his settings and a motor, then a controller that follows
 * either the player's input or a prepared sequence of actions. BootableSpawnRunnerPawn checks the
 * template and the settings before it hands out its coroutine, because BindControllerToPawn
 * dereferences them.
 */
#include "game/runner/spawning/spawn_runner_pawn.h"

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "framework/gestures/gesture_recognizer.h"
#include "framework/gestures/touch_debugger.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/runner/input/runner_pawn_controller.h"
#include "game/runner/spawning/i_chosen_runner.h"

namespace Ostrel::Nembra::RunnerMode {

void SpawnRunnerPawnCoroutine::Describe(TypeBuilder<SpawnRunnerPawnCoroutine>& type) {
  type.Base<SpawnPawnCoroutine>()
      .Field("ActionSequence", &SpawnRunnerPawnCoroutine::ActionSequence_)
      .Field("PawnSettings", &SpawnRunnerPawnCoroutine::PawnSettings_)
      .Field("MotorSettings", &SpawnRunnerPawnCoroutine::MotorSettings_)
      .Field("ActionsTimeoutSettings", &SpawnRunnerPawnCoroutine::ActionsTimeoutSettings_);
}

void SpawnRunnerPawnCoroutine::BindControllerToPawn(Pawn& pawn) {
  auto* const runner = dynamic_cast<IRunnerPawn*>(&pawn);
  if (!runner) throw InvalidCast("The pawn to spawn is no runner: " + pawn.Name());
  // This is only logged; the spawn goes on without a chosen runner.
  if (!ServiceLocator::Find<IChosenRunner>()) LogError("PlayerData runnerStats not found");
  auto* const usual = dynamic_cast<RunnerPawn*>(runner);
  if (!usual) {
    // A further spawn of such a pawn destroys the motor made here before, so a pointer from
    // SpawnedMotor() must be fetched again after it.
    ownMotor_ = std::make_unique<RunnerMotor>(*MotorSettings_, PartOf<CharacterCapsule>(pawn.Owner()), pawn.Owner());
  }
  runner->Initialize(*PawnSettings_, ActionsTimeoutSettings_.Get(), *MotorSettings_);
  spawnedMotor_ = usual ? &usual->Motor() : ownMotor_.get();
  pawn.PushController(MakeController(*runner));
}

std::shared_ptr<Pawn::PawnController> SpawnRunnerPawnCoroutine::MakeController(IRunnerPawn& runner) const {
  // With a sequence, this method neither starts the tracking of gestures nor has the touches
  // logged at his death.
  if (ActionSequence_) return std::make_shared<RunnerPawnActionSequenceController>(*ActionSequence_);
  auto& inputActions = ActiveInputActionsInstances::GetActionsCollectionOfType<RunnerInputActions>();
  auto& gestures = Services().Resolve<GestureRecognizer>();
  gestures.BeginTracking(inputActions.Running.Movement);
  // For players who say that a swipe was missed. Only builds that log write it.
  TouchDebugger& debugger = gestures.DebuggerAndroidIOS();
  runner.DeathFinal.Add(&debugger, [&debugger] { debugger.LogMostRecentTouches(); });
  return std::make_shared<RunnerPawnController>(inputActions, gestures);
}

void BootableSpawnRunnerPawn::Describe(TypeBuilder<BootableSpawnRunnerPawn>& type) {
  type.Field("SpawnRunnerPawnCoroutine", &BootableSpawnRunnerPawn::SpawnRunnerPawnCoroutine_)
      .Field("PawnTemplates", &BootableSpawnRunnerPawn::PawnTemplates_);
}

SpawnRunnerPawnCoroutine& BootableSpawnRunnerPawn::GetSpawnRunnerPawnCoroutine() {
  // With three templates, 0 to 2 are accepted; with an empty list every index throws.
  if (TemplateIndex < 0 || TemplateIndex >= static_cast<int>(PawnTemplates_.size())) {
    throw OutOfRange(Owner().Origin() + ":BootableSpawnRunnerPawn.PawnTemplates has none for a runner.");
  }
  // ActionsTimeoutSettings isn't asked for, since null has a meaning there.
  if (!SpawnRunnerPawnCoroutine_.HasSettings()) {
    throw InvalidOperation(Owner().Origin() +
                           ":BootableSpawnRunnerPawn.SpawnRunnerPawnCoroutine needs PawnSettings and MotorSettings.");
  }
  // The asset is chosen anew at each call, so TemplateIndex has to be set before it.
  SpawnRunnerPawnCoroutine_.SetSpawnablePawnAsset(PawnTemplates_[TemplateIndex]);
  return SpawnRunnerPawnCoroutine_;
}

}  // namespace Ostrel::Nembra::RunnerMode
