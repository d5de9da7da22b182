#pragma once
#include <optional>

#include "game/runner/states/runner_pawn_state.h"

namespace Ostrel::Nembra::RunnerMode {

// After the last heart is lost: an animation of the death, then the offer to get up again or the end of the run.
class DeathState final : public RunnerPawnState {
 public:
  DeathState() : RunnerPawnState("DeathState") {}
  void Enter(RunnerPawn& runner) override;
  void Update(RunnerPawn& runner, float deltaTime) override;
  static void StayInHole(RunnerPawn& runner);  // call each frame while the runner is down, also behind the result

 private:
  void EndRun(RunnerPawn& runner);

  std::optional<Routine> Stun_;  // plays the animation of the death; this state drives it, one step a frame
  bool CanRevive_ = false;
  bool WaitingForRevivePopupResult_ = false;
};

}  // namespace Ostrel::Nembra::RunnerMode
