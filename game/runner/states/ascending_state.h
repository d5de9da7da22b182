#pragma once
#include "game/runner/states/runner_pawn_state.h"

namespace Ostrel::Nembra::RunnerMode {

// Starts a climb up the wall that the runner has touched. The state ends at once, since the climb uses the running
// animation; the motor goes on up and returns to the road at the top.
class AscendingState final : public RunnerPawnState {
 public:
  AscendingState() : RunnerPawnState("AscendingState") {}
  void Enter(RunnerPawn& runner) override;

  bool SkipQueued = false;  // true: the next climb is left out, and the runner is at the top at once
};

}  // namespace Ostrel::Nembra::RunnerMode
