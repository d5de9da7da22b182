#pragma once
#include "game/runner/states/runner_pawn_state.h"

namespace Ostrel::Nembra::RunnerMode {

// Up the wall that the runner ran into. It climbs running, so this lasts for a moment only: the motor goes on alone and
// returns to the road at the top.
class AscendingState final : public RunnerPawnState {
 public:
  AscendingState() : RunnerPawnState("AscendingState") {}
  void Enter(RunnerPawn& runner) override;
};

}  // namespace Ostrel::Nembra::RunnerMode
