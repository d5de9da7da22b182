#pragma once
#include "framework/boot/spawn_pawn.h"
#include "game/runner/input/runner_pawn_action_sequence.h"
#include "game/runner/runner_pawn.h"

namespace Ostrel::Nembra::RunnerMode {

// Makes the runner from its template, sets it up and gives it to the player.
class SpawnRunnerPawnCoroutine final : public SpawnPawnCoroutine {
 public:
  static void Describe(TypeBuilder<SpawnRunnerPawnCoroutine>& type);
  bool HasSettings() const { return PawnSettings_ && MotorSettings_; }
  RunnerMotor* SpawnedMotor() const { return spawnedMotor_; }  // null before the runner is there

 private:
  void BindControllerToPawn(Pawn& pawn) override;
  std::shared_ptr<Pawn::PawnController> MakeController(IRunnerPawn& runner) const;

  Ref<RunnerPawnActionSequence> ActionSequence_;  // moves the runner in place of the player; null for a usual run
  Ref<RunnerPawnSettings> PawnSettings_;
  Ref<RunnerMotorSettings> MotorSettings_;
  Ref<RunnerPawnActionsTimeoutSettings> ActionsTimeoutSettings_;  // null: a wish counts in its own frame only

  RunnerMotor* spawnedMotor_ = nullptr;
  std::unique_ptr<RunnerMotor> ownMotor_;  // for a runner that is no RunnerPawn
};

// Runs SpawnRunnerPawnCoroutine as a step of the run's set-up. On an object of the run's scene.
class BootableSpawnRunnerPawn final : public BootableComponentWithResult<Ref<Pawn>> {
 public:
  static void Describe(TypeBuilder<BootableSpawnRunnerPawn>& type);
  // With the template of TemplateIndex; throws if the template or a setting is missing.
  SpawnRunnerPawnCoroutine& GetSpawnRunnerPawnCoroutine();
  int TemplateIndex = 0;

 private:
  SpawnRunnerPawnCoroutine& Action() override { return GetSpawnRunnerPawnCoroutine(); }

  SpawnRunnerPawnCoroutine SpawnRunnerPawnCoroutine_;
  std::vector<Ref<Pawn>> PawnTemplates_;  // TemplateIndex chooses one
};

}  // namespace Ostrel::Nembra::RunnerMode
