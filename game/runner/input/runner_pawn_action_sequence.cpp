/*
 * Plays the steps of a sequence one by one, starting again after the last, while an empty or
 * absent sequence yields no actions.
 */
#include "game/runner/input/runner_pawn_action_sequence.h"

#include <utility>

namespace Ostrel::Nembra::RunnerMode {

void RunnerPawnActionSequence::TimedAction::Describe(TypeBuilder<TimedAction>& type) {
  type.Field("IsWait", &TimedAction::IsWait).Field("Action", &TimedAction::Action).Field("Delay", &TimedAction::Delay);
}

void RunnerPawnActionSequence::Describe(TypeBuilder<RunnerPawnActionSequence>& type) {
  type.Field("TimedActions", &RunnerPawnActionSequence::TimedActions_);
}

RunnerPawnActions& RunnerPawnActionSequenceController::Think(float deltaTime) {
  if (std::exchange(repeats_, false)) return CurrentActions_;
  CurrentActions_.ClearActions();
  waitLeft_ -= deltaTime;
  if (waitLeft_ > 0 || !Sequence_ || Sequence_->TimedActions().empty()) return CurrentActions_;

  const auto& steps = Sequence_->TimedActions();
  const RunnerPawnActionSequence::TimedAction& step = steps[next_++ % steps.size()];
  // With frames of 0.25 s, a jump followed by a wait of 0.5 s asks for the jump in frames 1 and 2,
  // starts the wait in frame 3 and takes the next step in frame 5.
  waitLeft_ = step.IsWait ? step.Delay : 0;
  if (!step.IsWait) {
    CurrentActions_.Set(step.Action);
    repeats_ = true;
  }
  return CurrentActions_;
}

}  // namespace Ostrel::Nembra::RunnerMode
