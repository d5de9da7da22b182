#pragma once
#include "framework/boot/async_op_with_result.h"
#include "game/runner/camera/runner_pawn_camera.h"

namespace Vantor {

// Makes the camera of a run from its template.
class SpawnRunnerPawnCamera final : public IRunnableWithResult<Ref<RunnerPawnCamera>> {
 public:
  static void Describe(TypeBuilder<SpawnRunnerPawnCamera>& type);
  Ref<RunnerPawnCamera> Result() const override { return result_; }
  Routine Run() override;

 private:
  static bool IsInLandscape();

  Ref<RunnerPawnCamera> RunnerPawnCamera_;  // template
  Ref<RunnerPawnCamera> LandscapeModeRunnerPawnCamera_;  // for wide screens; null: the same template
  bool SpawnActive_ = true;
  Ref<RunnerPawnCamera> result_;
};

// Holds that step in the run's scene.
class BootableSpawnRunnerPawnCamera final : public BootableComponentWithResult<Ref<RunnerPawnCamera>> {
 public:
  static void Describe(TypeBuilder<BootableSpawnRunnerPawnCamera>& type);

 private:
  SpawnRunnerPawnCamera& Action() override { return Action_; }
  SpawnRunnerPawnCamera Action_;
};

}  // namespace Vantor
