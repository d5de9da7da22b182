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
  Ref<RunnerPawnCamera> LandscapeModeRunnerPawnCamera_;  // on wide screens; none: the same
  bool SpawnActive_ = true;
  Ref<RunnerPawnCamera> result_;
};

// The step that does it, on an object of the run's scene.
class BootableSpawnRunnerPawnCamera final : public BootableComponentWithResult<Ref<RunnerPawnCamera>> {
 public:
  static void Describe(TypeBuilder<BootableSpawnRunnerPawnCamera>& type);

 private:
  SpawnRunnerPawnCamera& Action() override { return Action_; }
  SpawnRunnerPawnCamera Action_;
};

}  // namespace Vantor
