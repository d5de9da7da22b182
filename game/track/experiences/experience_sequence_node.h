#pragma once
#include <memory>
#include <optional>

#include "game/track/experiences/base_experience.h"
#include "game/track/experiences/track_context.h"

namespace Ostrel::Nembra::RunnerMode {

class CompoundExperience;

// An experience in a sequence, and how far it has been played. Distances are metres from the start of the road.
class BaseExperienceSequenceNode {
 public:
  explicit BaseExperienceSequenceNode(Ref<BaseExperience> experience) : Experience_(experience) {}
  virtual ~BaseExperienceSequenceNode() = default;
  virtual std::unique_ptr<BaseExperienceSequenceNode> CopyNode() const = 0;  // played as far

  const Ref<BaseExperience>& Experience() const { return Experience_; }
  void StartAt(float distance) { StartingDistance_ = distance; }
  void SkipPause(float metres) {
    if (StartingDistance_) *StartingDistance_ += metres;
  }
  // The first to be asked starts there.
  bool CanMoveToNextNode(float distance) {
    if (!StartingDistance_) StartAt(distance);
    return HasCompleted(distance - *StartingDistance_);
  }
  virtual bool CanBeInterrupted() const { return true; }
  virtual std::shared_ptr<IExperience> UseNode(const TrackContext& context);  // for one place of the road

 protected:
  virtual bool HasCompleted(float covered) const = 0;

  Ref<BaseExperience> Experience_;
  std::optional<float> StartingDistance_;
};

// Lasts some metres.
class DistanceExperienceSequenceNode final : public BaseExperienceSequenceNode {
 public:
  DistanceExperienceSequenceNode(Ref<BaseExperience> experience, float length)
      : BaseExperienceSequenceNode(experience), Length_(length) {}
  std::unique_ptr<BaseExperienceSequenceNode> CopyNode() const override;

 protected:
  bool HasCompleted(float covered) const override { return covered >= Length_; }

 private:
  float Length_;
};

// Is handed out some times.
class ExecutionExperienceSequenceNode final : public BaseExperienceSequenceNode {
 public:
  ExecutionExperienceSequenceNode(Ref<BaseExperience> experience, int numberOfExecution)
      : BaseExperienceSequenceNode(experience), NumberOfExecution_(numberOfExecution) {}
  std::unique_ptr<BaseExperienceSequenceNode> CopyNode() const override;
  std::shared_ptr<IExperience> UseNode(const TrackContext& context) override;

 protected:
  bool HasCompleted(float) const override { return TimeExecuted_ >= NumberOfExecution_; }

 private:
  int NumberOfExecution_, TimeExecuted_ = 0;
};

// Begins with one stretch and ends with another, some metres later.
class CompoundExperienceSequenceNode final : public BaseExperienceSequenceNode {
 public:
  CompoundExperienceSequenceNode(Ref<CompoundExperience> experience, float length);
  std::unique_ptr<BaseExperienceSequenceNode> CopyNode() const override;
  bool CanBeInterrupted() const override { return UsedEndingExperience_; }
  std::shared_ptr<IExperience> UseNode(const TrackContext& context) override;

 protected:
  bool HasCompleted(float) const override { return UsedEndingExperience_; }

 private:
  Ref<CompoundExperience> CompoundExperience_;
  float Length_;
  int used_ = 0;
  float FirstUseLength_ = 0;  // metres that the beginning took: the end will take about as many
  bool UsedEndingExperience_ = false;
};

// What data says of how long an experience lasts: metres, or how often it is handed out.
std::unique_ptr<BaseExperienceSequenceNode> MakeSequenceNode(Ref<BaseExperience> experience, float length,
                                                             int numberOfExecution);

}  // namespace Ostrel::Nembra::RunnerMode
