#pragma once
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/data/event.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Steps that run one after another. Each tells when it is done; the owner calls Run once a frame.
class StepSequence {
 public:
  class Step : public Part {
   public:
    static void Describe(TypeBuilder<Step>& type) { type.Field("Name", &Step::Name_); }
    virtual std::string ToString() const { return "Step:" + Name_; }
    virtual void Begin() {}
    virtual void End() {}
    virtual bool Run() = 0;  // true when it has finished

    Step* NextStep = nullptr;

   private:
    std::string Name_;  // for diagnostics
  };

  class WaitForSecondsStep : public Step {
   public:
    float Duration() const { return durationSeconds_; }
    void Begin() override;
    bool Run() override;
    void End() override { isRunning_ = false; }
    virtual float GetSecondsRemaining();

   protected:
    virtual float ComputeDuration() = 0;  // seconds of game time; called for each wait

   private:
    double startTime_ = 0;
    float durationSeconds_ = 0;
    bool isRunning_ = false;
  };

  // The owner keeps the steps. Only one sequence at a time may use them.
  StepSequence(std::span<const std::unique_ptr<Step>> steps, bool loop);
  virtual ~StepSequence() = default;

  Step* CurrentStep() const { return currentStep_; }
  virtual void Run();  // advances by one step at most, and stays on the last one
  void Reset();

 private:
  Step *initialStep_ = nullptr, *currentStep_ = nullptr;
  bool hasStarted_ = false;
};

class StepSequenceAsset final : public DataAsset {
 public:
  static void Describe(TypeBuilder<StepSequenceAsset>& type);
  const std::vector<std::unique_ptr<StepSequence::Step>>& Steps() const { return Steps_; }
  bool Loop() const { return Loop_; }
  StepSequence CreateRuntimeInstance() const { return {Steps_, Loop_}; }

 private:
  std::vector<std::unique_ptr<StepSequence::Step>> Steps_;  // run in this order
  bool Loop_ = false;  // begins again after the last step
};

// Counts down by the time that its owner passes in.
class BasicTimer {
 public:
  explicit BasicTimer(float startingTime) : TimeRemaining(startingTime) {}
  bool HasTimeExpired() const { return TimeRemaining <= 0; }
  void UpdateTimer(float deltaTime) {
    TimeRemaining -= deltaTime;
    if (HasTimeExpired()) TimerExpired();  // called by every update from then on, until TimeRemaining is set again
  }

  float TimeRemaining;  // seconds
  Event<> TimerExpired;
};

}  // namespace Ostrel::Nembra::GameCore
