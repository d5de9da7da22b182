#pragma once
#include <optional>

#include "game/runner/states/runner_pawn_state.h"

namespace Ostrel::Nembra::RunnerMode {

// The last hit. First the runner falls, trips or swims, then comes the offer to get up again, or the end of the run.
class DeathState final : public RunnerPawnState {
 public:
  DeathState() : RunnerPawnState("DeathState") {}
  void Enter(RunnerPawn& runner) override;
  void Update(RunnerPawn& runner, float deltaTime) override;
  static void Swim(RunnerPawn& runner);  // each frame, also once the run is over

 private:
  void EndRun(RunnerPawn& runner);

  std::optional<Routine> Stun_;  // what is seen before; driven here, a step each frame
  bool CanRevive_ = false;
  bool WaitingForRevivePopupResult_ = false;
};

}  // namespace Ostrel::Nembra::RunnerMode
