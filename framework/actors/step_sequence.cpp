/*
 * Runs steps as a linked list: the constructor chains them through NextStep, and each Run polls
 * the current step and moves on once it reports that it has finished. Timed steps compare the game
 * clock with the moment of their Begin, so Begin must come before Run.
 */
#include "framework/actors/step_sequence.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/loop/time.h"

namespace Ostrel::Nembra::GameCore {

void StepSequence::WaitForSecondsStep::Begin() {
  startTime_ = Time::Now();
  durationSeconds_ = ComputeDuration();
  isRunning_ = true;
}

bool StepSequence::WaitForSecondsStep::Run() { return Time::Now() >= startTime_ + durationSeconds_; }

float StepSequence::WaitForSecondsStep::GetSecondsRemaining() {
  if (durationSeconds_ == 0) durationSeconds_ = ComputeDuration();
  const float passed = isRunning_ ? static_cast<float>(Time::Now() - startTime_) : 0;
  // The passed time is clamped to the duration: 5 seconds into a 3-second wait gives 0, not -2.
  return durationSeconds_ - std::min(std::max(passed, 0.f), durationSeconds_);
}

StepSequence::StepSequence(std::span<const std::unique_ptr<Step>> steps, bool loop) {
  if (steps.empty()) return;
  initialStep_ = currentStep_ = steps.front().get();
  for (std::size_t i = 1; i < steps.size(); ++i) steps[i - 1]->NextStep = steps[i].get();
  if (loop) steps.back()->NextStep = initialStep_;
}

void StepSequence::Run() {
  if (!currentStep_) throw InvalidOperation("A sequence without steps cannot run.");
  if (!hasStarted_) currentStep_->Begin();
  hasStarted_ = true;
  // A finished step without a successor stays current: its End is not called, and the next call
  // runs it again.
  if (!currentStep_->Run() || !currentStep_->NextStep) return;
  currentStep_->End();
  currentStep_->NextStep->Begin();
  currentStep_ = currentStep_->NextStep;
}

void StepSequence::Reset() {
  currentStep_ = initialStep_;
  hasStarted_ = false;
}

void StepSequenceAsset::Describe(TypeBuilder<StepSequenceAsset>& type) {
  type.Field("Steps", &StepSequenceAsset::Steps_).Field("Loop", &StepSequenceAsset::Loop_);
}

}  // namespace Ostrel::Nembra::GameCore
