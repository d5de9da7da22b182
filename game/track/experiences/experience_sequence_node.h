#pragma once
#include <memory>
#include <optional>

#include "game/track/experiences/base_experience.h"
#include "game/track/experiences/track_context.h"

namespace Ostrel::Nembra::RunnerMode {

class CompoundExperience;

// An experience in a sequence and its progress. Distances are metres from the start of the road.
class BaseExperienceSequenceNode {
 public:
  explicit BaseExperienceSequenceNode(Ref<BaseExperience> experience) : Experience_(experience) {}
  virtual ~BaseExperienceSequenceNode() = default;
  virtual std::unique_ptr<BaseExperienceSequenceNode> CopyNode() const = 0;  // returns a copy with the same progress

  const Ref<BaseExperience>& Experience() const { return Experience_; }
  void StartAt(float distance) { StartingDistance_ = distance; }
  void SkipPause(float metres) {
    if (StartingDistance_) *StartingDistance_ += metres;
  }
  // The first call sets the start of the node.
  bool CanMoveToNextNode(float distance) {
    if (!StartingDistance_) StartAt(distance);
    return HasCompleted(distance - *StartingDistance_);
  }
  virtual bool CanBeInterrupted() const { return true; }
  virtual float GetApproximateLength() const = 0;  // metres
  // Returns the experience for one place of the road.
  virtual std::shared_ptr<IExperience> UseNode(const TrackContext& context);

 protected:
  virtual bool HasCompleted(float covered) const = 0;

  Ref<BaseExperience> Experience_;
  std::optional<float> StartingDistance_;
};

// Lasts for a length of road, in metres.
class DistanceExperienceSequenceNode final : public BaseExperienceSequenceNode {
 public:
  DistanceExperienceSequenceNode(Ref<BaseExperience> experience, float length)
      : BaseExperienceSequenceNode(experience), Length_(length) {}
  std::unique_ptr<BaseExperienceSequenceNode> CopyNode() const override;
  float Length() const { return Length_; }
  float GetApproximateLength() const override { return Length_; }

 protected:
  bool HasCompleted(float covered) const override { return covered >= Length_; }

 private:
  float Length_;
};

// Lasts for a number of uses.
class ExecutionExperienceSequenceNode final : public BaseExperienceSequenceNode {
 public:
  ExecutionExperienceSequenceNode(Ref<BaseExperience> experience, int numberOfExecution)
      : BaseExperienceSequenceNode(experience), NumberOfExecution_(numberOfExecution) {}
  std::unique_ptr<BaseExperienceSequenceNode> CopyNode() const override;
  std::shared_ptr<IExperience> UseNode(const TrackContext& context) override;
  int NumberOfExecution() const { return NumberOfExecution_; }
  float GetApproximateLength() const override;

 protected:
  bool HasCompleted(float) const override { return TimeExecuted_ >= NumberOfExecution_; }

 private:
  int NumberOfExecution_, TimeExecuted_ = 0;
};

// Uses the beginning of a CompoundExperience first, its end after some metres, and its middle between them.
class CompoundExperienceSequenceNode final : public BaseExperienceSequenceNode {
 public:
  CompoundExperienceSequenceNode(Ref<CompoundExperience> experience, float length);
  std::unique_ptr<BaseExperienceSequenceNode> CopyNode() const override;
  bool CanBeInterrupted() const override { return UsedEndingExperience_; }
  float Length() const { return Length_; }
  float GetApproximateLength() const override { return Length_; }
  std::shared_ptr<IExperience> UseNode(const TrackContext& context) override;

 protected:
  bool HasCompleted(float) const override { return UsedEndingExperience_; }

 private:
  Ref<CompoundExperience> CompoundExperience_;
  float Length_;
  int used_ = 0;
  float FirstUseLength_ = 0;  // metres of the first use; the last use is expected to take as many
  bool UsedEndingExperience_ = false;
};

// A node that lasts for `length` metres, or for `numberOfExecution` uses if that is above 0.
std::unique_ptr<BaseExperienceSequenceNode> MakeSequenceNode(Ref<BaseExperience> experience, float length,
                                                             int numberOfExecution);

}  // namespace Ostrel::Nembra::RunnerMode
