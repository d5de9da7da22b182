/*
 * Sends the runner up a wall through the motor's elevator mode and passes him on to running or
 * falling before Enter returns, or puts him straight at the top of the touched stack.
 */
#include "game/runner/states/ascending_state.h"

#include <utility>

#include "game/runner/runner_pawn.h"
#include "game/runner/states/states.h"

namespace Ostrel::Nembra::RunnerMode {

void AscendingState::Enter(RunnerPawn& runner) {
  RunnerMotor& motor = runner.Motor();
  RunnerPawnStates& states = runner.States();
  states.Running.Transition = RunningState::RunTransition::Default;
  // The skip counts for one climb, as exchange clears it.
  if (std::exchange(SkipQueued, false)) {
    const Vec3 last = runner.CenterLastUpdate();
    runner.TeleportToPosition({last.x, motor.TopOfTouchedStack(), last.z});
    return runner.ChangeState(states.Running);
  }
  motor.SetupElevatorModeInfo(runner.Settings().ClimbSpeedFactor());
  motor.SwitchMode(RunnerMotorMode::Elevator);
  motor.IsGrounded() ? runner.ChangeState(states.Running) : runner.ChangeState(states.Falling);
}

}  // namespace Ostrel::Nembra::RunnerMode
