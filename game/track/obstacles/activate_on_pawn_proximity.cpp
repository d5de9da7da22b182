/*
 * Waits in a routine until the runner is near, then raises an event. Enabling starts the wait and
 * disabling stops it; setting a distance on an active object starts it anew.
 */
#include "game/track/obstacles/activate_on_pawn_proximity.h"

#include "game/track/runner/find_runner.h"

namespace Ostrel::Nembra::RunnerMode {

void ActivateOnPawnProximity::Describe(TypeBuilder<ActivateOnPawnProximity>& type) {
  type.Field("ActivationDistance", &ActivateOnPawnProximity::ActivationDistance_)
      .Field("OnActivation", &ActivateOnPawnProximity::OnActivation);
}

void ActivateOnPawnProximity::SetActivationDistance(float metres) {
  ActivationDistance_ = metres;
  if (ActiveAndEnabled()) OnEnable();
}

Routine ActivateOnPawnProximity::WaitForPawn() {
  co_await NextFrame{};  // looks get their final position after they are enabled
  // A runner who has covered less than 1 m does not count, however near.
  co_await Until([this] {
    const IRunnerPawn* const runner = FindRunner();
    return runner && runner->TotalDistanceRan() >= 1 &&
           Distance(runner->Center(), Owner().Position()) <= ActivationDistance_;
  });
  OnActivation();
}

}  // namespace Ostrel::Nembra::RunnerMode
