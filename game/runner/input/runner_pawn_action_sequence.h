#pragma once
#include <vector>

#include "engine/data/data_asset.h"
#include "game/track/runner/runner_pawn_actions.h"

namespace Ostrel::Nembra::RunnerMode {

// Actions for a runner without a player, repeated without end.
class RunnerPawnActionSequence final : public DataAsset {
 public:
  struct TimedAction {
    bool IsWait = false;  // true: no action for Delay seconds
    StandardRunnerAction Action = StandardRunnerAction::ChangeLaneLeft;
    float Delay = 0;  // seconds

    static void Describe(TypeBuilder<TimedAction>& type);
  };

  static void Describe(TypeBuilder<RunnerPawnActionSequence>& type);
  const std::vector<TimedAction>& TimedActions() const { return TimedActions_; }

 private:
  std::vector<TimedAction> TimedActions_;
};

// Plays a RunnerPawnActionSequence in place of the player.
class RunnerPawnActionSequenceController final : public IController<BasePawnActions> {
 public:
  explicit RunnerPawnActionSequenceController(const RunnerPawnActionSequence& sequence) : Sequence_(&sequence) {}
  bool Finished() const override { return false; }
  RunnerPawnActions& Think(float deltaTime) override;

 private:
  Ref<const RunnerPawnActionSequence> Sequence_;
  RunnerPawnActions CurrentActions_;
  std::size_t next_ = 0;
  float waitLeft_ = 0;  // seconds
  bool repeats_ = false;  // true while the last action is requested a second time, since each takes two frames
};

}  // namespace Ostrel::Nembra::RunnerMode
