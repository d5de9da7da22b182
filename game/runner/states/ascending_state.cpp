#include "game/runner/states/ascending_state.h"

#include "game/runner/runner_pawn.h"
#include "game/runner/states/states.h"

namespace Ostrel::Nembra::RunnerMode {

void AscendingState::Enter(RunnerPawn& runner) {
  RunnerMotor& motor = runner.Motor();
  RunnerPawnStates& states = runner.States();
  motor.SetupElevatorModeInfo(runner.Settings().ClimbSpeedFactor());
  motor.SwitchMode(RunnerMotorMode::Elevator);
  states.Running.Transition = RunningState::RunTransition::Default;
  motor.IsGrounded() ? runner.ChangeState(states.Running) : runner.ChangeState(states.Falling);
}

}  // namespace Ostrel::Nembra::RunnerMode
