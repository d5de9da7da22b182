#pragma once
#include "game/runner/states/airborne_states.h"
#include "game/runner/states/ascending_state.h"
#include "game/runner/states/death_state.h"
#include "game/runner/states/idle_states.h"
#include "game/runner/states/running_state.h"
#include "game/runner/states/sliding_state.h"

namespace Ostrel::Nembra::RunnerMode {

// All states of a runner, and which leads to which:
//
//   HubIdle -> HubStartRun -> Running <-> Jumping -> Falling -> Running
//                             Running <-> Sliding <- FastFalling <- Jumping, Falling
//   any of them -> Death -> Running, or Idle
struct RunnerPawnStates {
  RunningState Running;
  JumpingState Jumping;
  FallingState Falling;
  FastFallingState FastFalling;
  SlidingState Sliding;
  DeathState Death;
  IdleState Idle;
  HubIdleState HubIdle;
  UIIdleState UIIdle;
  HubStartRunState HubStartRun;
  AscendingState Ascending;
};

}  // namespace Ostrel::Nembra::RunnerMode
