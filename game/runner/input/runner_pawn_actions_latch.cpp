/*
 * Keeps requested actions alive for a configured time. ConfigureTimeouts copies the times from the
 * settings, RequestActions starts or repeats actions, and Tick lets their time run out.
 */
#include "game/runner/input/runner_pawn_actions_latch.h"

#include <algorithm>

namespace Ostrel::Nembra::RunnerMode {

void RunnerPawnActionsTimeoutSettings::RunnerPawnActionTimeout::Describe(TypeBuilder<RunnerPawnActionTimeout>& type) {
  type.Field("RunnerAction", &RunnerPawnActionTimeout::RunnerAction)
      .Field("Threshold", &RunnerPawnActionTimeout::Threshold);
}

void RunnerPawnActionsTimeoutSettings::Describe(TypeBuilder<RunnerPawnActionsTimeoutSettings>& type) {
  type.Field("ActionTimeouts", &RunnerPawnActionsTimeoutSettings::ActionTimeouts_);
}

Owned<RunnerPawnActionsTimeoutSettings> RunnerPawnActionsTimeoutSettings::CreateInstance(
    std::vector<RunnerPawnActionTimeout> actionTimeouts) {
  auto settings = Make<RunnerPawnActionsTimeoutSettings>();
  settings->ActionTimeouts_ = std::move(actionTimeouts);
  return settings;
}

float RunnerPawnActionsTimeoutSettings::TimeoutOf(StandardRunnerAction action) const {
  // If an action has several entries, the first one counts.
  const auto found = std::ranges::find(ActionTimeouts_, action, &RunnerPawnActionTimeout::RunnerAction);
  return found == ActionTimeouts_.end() ? 0 : found->Threshold;
}

std::vector<StandardRunnerAction> RunnerPawnActionsTimeoutSettings::GetRunnerActions() const {
  std::vector<StandardRunnerAction> actions;
  for (const RunnerPawnActionTimeout& timeout : ActionTimeouts_) actions.push_back(timeout.RunnerAction);
  return actions;
}

// The times are copied, so later changes to the settings need another call. Until the first call
// all are 0 and RequestActions keeps nothing.
void RunnerPawnActionsLatch::ConfigureTimeouts(const RunnerPawnActionsTimeoutSettings& settings) {
  for (int i = 0; i < RunnerPawnActions::Count; ++i) {
    timeouts_[i] = settings.TimeoutOf(static_cast<StandardRunnerAction>(i));
  }
}

void RunnerPawnActionsLatch::RequestActions(RunnerPawnActions& actions) {
  // Taken before the loop, so that repeated actions set below don't count as new ones.
  const bool asked = actions.ShouldPerformAnyAction();
  for (int i = 0; i < RunnerPawnActions::Count; ++i) {
    const auto action = static_cast<StandardRunnerAction>(i);
    if (actions[action]) {
      RequestAction(action);
    } else if (!asked && TimeLeft(action) > 0) {
      actions.Set(action);
    }
  }
}

void RunnerPawnActionsLatch::RequestAction(StandardRunnerAction action) {
  TimeLeft(action) = timeouts_[static_cast<int>(action)];
}

void RunnerPawnActionsLatch::Tick(float deltaTime) {
  for (float& seconds : timeLeft_) seconds = std::max(seconds - deltaTime, 0.f);
}

}  // namespace Ostrel::Nembra::RunnerMode
