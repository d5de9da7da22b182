#pragma once
#include <array>
#include <utility>
#include <vector>

#include "engine/data/data_asset.h"
#include "game/track/runner/runner_pawn_actions.h"

namespace Ostrel::Nembra::RunnerMode {

// How long an action that came too early is kept. Actions without an entry count in their own frame only.
class RunnerPawnActionsTimeoutSettings final : public DataAsset {
 public:
  struct RunnerPawnActionTimeout {
    StandardRunnerAction RunnerAction = StandardRunnerAction::Jump;
    float Threshold = 0;  // seconds

    static void Describe(TypeBuilder<RunnerPawnActionTimeout>& type);
  };

  static void Describe(TypeBuilder<RunnerPawnActionsTimeoutSettings>& type);
  static Owned<RunnerPawnActionsTimeoutSettings> CreateInstance(std::vector<RunnerPawnActionTimeout> actionTimeouts);
  float TimeoutOf(StandardRunnerAction action) const;  // seconds; 0 for actions without an entry
  const std::vector<RunnerPawnActionTimeout>& ActionTimeouts() const { return ActionTimeouts_; }
  std::vector<StandardRunnerAction> GetRunnerActions() const;  // those with an entry

 private:
  std::vector<RunnerPawnActionTimeout> ActionTimeouts_;
};

// Repeats an action of the player for a moment, until a state carries it out and releases it. So a jump that was swiped
// just before the landing still happens.
class RunnerPawnActionsLatch {
 public:
  void ConfigureTimeouts(const RunnerPawnActionsTimeoutSettings& settings);

  // Call before the states act. Repeats kept actions, unless `actions` has a new one.
  void RequestActions(RunnerPawnActions& actions);
  void RequestAction(StandardRunnerAction action);
  // Stops repeating the action, and returns the seconds that were left.
  float Release(StandardRunnerAction action) { return std::exchange(TimeLeft(action), 0.f); }
  // Undoes a Release, because the action is not possible yet.
  void Restore(StandardRunnerAction action, float timeLeft) { TimeLeft(action) = timeLeft; }
  void Tick(float deltaTime);  // call after the states have acted

 private:
  float& TimeLeft(StandardRunnerAction action) { return timeLeft_[static_cast<int>(action)]; }

  std::array<float, RunnerPawnActions::Count> timeouts_{}, timeLeft_{};  // seconds, by action
};

}  // namespace Ostrel::Nembra::RunnerMode
