/*
 * Copies one of two camera templates, chosen by the shape of the screen, and offers the copy as
 * the result of the step, which is empty until Run has made it.
 */
#include "game/runner/camera/spawn_runner_pawn_camera.h"

#include "engine/rendering/renderer.h"

namespace Vantor {

void SpawnRunnerPawnCamera::Describe(TypeBuilder<SpawnRunnerPawnCamera>& type) {
  type.Field("RunnerPawnCamera", &SpawnRunnerPawnCamera::RunnerPawnCamera_)
      .Field("LandscapeModeRunnerPawnCamera", &SpawnRunnerPawnCamera::LandscapeModeRunnerPawnCamera_)
      .Field("SpawnActive", &SpawnRunnerPawnCamera::SpawnActive_);
}
void BootableSpawnRunnerPawnCamera::Describe(TypeBuilder<BootableSpawnRunnerPawnCamera>& type) {
  type.Field("Action", &BootableSpawnRunnerPawnCamera::Action_);
}

bool SpawnRunnerPawnCamera::IsInLandscape() { return renderer->Width() > renderer->Height(); }

Routine SpawnRunnerPawnCamera::Run() {
  // The shape is read once, at the spawn, and a square screen counts as upright.
  const bool wide = LandscapeModeRunnerPawnCamera_ && IsInLandscape();
  const Ref<RunnerPawnCamera>& from = wide ? LandscapeModeRunnerPawnCamera_ : RunnerPawnCamera_;
  // The copy is made asleep, so that the next line alone decides whether it becomes active.
  result_ = InstantiateAsleep(from->Owner()).Find<RunnerPawnCamera>();
  result_->Owner().SetActive(SpawnActive_);
  return NothingLeft();
}

}  // namespace Vantor
