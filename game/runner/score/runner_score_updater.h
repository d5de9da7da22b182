#pragma once
#include "engine/objects/component.h"
#include "game/track/runner/runner_pawn_interface.h"
#include "game/track/runner/score_keeper.h"

namespace Ostrel::Nembra::RunnerMode {

// Turns metres and coins into points, once a frame. Fractions are kept for later frames.
class RunnerScoreUpdater : public Component {
 public:
  void Setup(const IRunnerPawn& runner);  // call at the start of a run; resets the score to 0
  void OnUpdate() override;

 protected:
  virtual int GetCurrentInventoryCoinsAmount() const;

 private:
  int Metres() const;

  Ref<const IRunnerPawn> runner_;
  ScoreKeeper* scoreKeeper_ = nullptr;  // a service that outlives runs
  int lastDistance_ = 0, lastCoins_ = 0;
};

}  // namespace Ostrel::Nembra::RunnerMode
