#pragma once
#include <array>
#include <utility>
#include <vector>

#include "engine/data/data_asset.h"
#include "game/track/runner/runner_pawn_actions.h"

namespace Ostrel::Nembra::RunnerMode {

// For how long a wish stays alive that came too early. Actions that are not listed count in their own frame only.
class RunnerPawnActionsTimeoutSettings final : public DataAsset {
 public:
  struct RunnerPawnActionTimeout {
    StandardRunnerAction RunnerAction = StandardRunnerAction::Jump;
    float Threshold = 0;  // seconds

    static void Describe(TypeBuilder<RunnerPawnActionTimeout>& type);
  };

  static void Describe(TypeBuilder<RunnerPawnActionsTimeoutSettings>& type);
  static Owned<RunnerPawnActionsTimeoutSettings> CreateInstance(std::vector<RunnerPawnActionTimeout> actionTimeouts);
  float TimeoutOf(StandardRunnerAction action) const;  // 0 when it has none

 private:
  std::vector<RunnerPawnActionTimeout> ActionTimeouts_;
};

// Asks again for what the player wanted a moment ago, until a state does it and releases it: a jump swiped just before
// landing is still a jump.
class RunnerPawnActionsLatch {
 public:
  void ConfigureTimeouts(const RunnerPawnActionsTimeoutSettings& settings) { timeoutSettings_ = &settings; }

  void RequestActions(RunnerPawnActions& actions);  // before the states act; what is new comes alone
  void RequestAction(StandardRunnerAction action);
  float Release(StandardRunnerAction action) { return std::exchange(TimeLeft(action), 0.f); }  // the rest of its time
  void Restore(StandardRunnerAction action, float timeLeft) {
    TimeLeft(action) = timeLeft;
  }  // it could not be done yet
  void Tick(float deltaTime);  // after they have acted

 private:
  float& TimeLeft(StandardRunnerAction action) { return timeLeft_[static_cast<int>(action)]; }

  Ref<const RunnerPawnActionsTimeoutSettings> timeoutSettings_;
  std::array<float, RunnerPawnActions::Count> timeLeft_{};  // seconds, by action
};

}  // namespace Ostrel::Nembra::RunnerMode
