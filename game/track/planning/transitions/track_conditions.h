#pragma once
#include <optional>

#include "engine/text/format.h"
#include "game/track/condition_expression.h"
#include "game/track/experiences/experience_sequence.h"

// What gates transitions. Distances are metres, up to the place that is being planned. Without its service a condition
// is false, and says so in the log.
namespace Ostrel::Nembra::RunnerMode {

// Compares a live value with a threshold.
template <class T>
class ComparingCondition : public BaseCSharpRelationalExpression {
 public:
  bool Resolve() final {
    const std::optional<T> live = LiveValue();
    return live && Compare(*live, Comparison_, Threshold_);
  }
  std::string GetDisplayName() const final { return Format("{0} {1} {2}", Subject(), Comparison_, Threshold_); }

 protected:
  virtual std::optional<T> LiveValue() const = 0;
  virtual std::string Subject() const = 0;

  template <class Condition>
  static TypeBuilder<Condition>& DescribeAs(TypeBuilder<Condition>& type, const char* threshold) {
    return type.Field(threshold, static_cast<T Condition::*>(&Condition::Threshold_))
        .Field("Comparison", static_cast<ComparisonOperator Condition::*>(&Condition::Comparison_));
  }

 private:
  T Threshold_{};
  ComparisonOperator Comparison_ = ComparisonOperator::Equal;
};

class DifficultyCondition final : public BaseCSharpRelationalExpression {
 public:
  static void Describe(TypeBuilder<DifficultyCondition>& type);
  bool Resolve() override;
  std::string GetDisplayName() const override;

 private:
  std::vector<Ref<Tag>> DifficultyIs_;  // one of these
};

class RandomPercentChanceCondition final : public BaseCSharpRelationalExpression {
 public:
  static void Describe(TypeBuilder<RandomPercentChanceCondition>& type);
  bool Resolve() override;  // one draw of the road's own generator
  std::string GetDisplayName() const override;

 private:
  float Chances_ = 0;  // from 0 to 1
};

class HasPerksCondition final : public BaseCSharpRelationalExpression {
 public:
  static void Describe(TypeBuilder<HasPerksCondition>& type);
  bool Resolve() override;
  std::string GetDisplayName() const override { return "HasPerks"; }

 private:
  std::vector<int> Perks_;  // ids of powers that must be active
  bool HasToMatchAll_ = true;  // else one is enough
};

// Since the experience was last used, or from the start of the road.
class DistanceSinceExperienceUsedCondition final : public ComparingCondition<float> {
 public:
  static void Describe(TypeBuilder<DistanceSinceExperienceUsedCondition>& type);

 protected:
  std::optional<float> LiveValue() const override;
  std::string Subject() const override;

 private:
  Ref<BaseExperience> Experience_;
};

class DistanceSinceTagUsedCondition final : public ComparingCondition<float> {
 public:
  static void Describe(TypeBuilder<DistanceSinceTagUsedCondition>& type);

 protected:
  std::optional<float> LiveValue() const override;
  std::string Subject() const override;

 private:
  Ref<RunnerMode::Tag> Tag_;  // of stretches
};

// Below 1 while it plays. Never used: from the end of the starting area.
class DistanceSinceSequenceUsedCondition final : public ComparingCondition<float> {
 public:
  static void Describe(TypeBuilder<DistanceSinceSequenceUsedCondition>& type);

 protected:
  std::optional<float> LiveValue() const override;
  std::string Subject() const override;

 private:
  Ref<BaseExperienceInstigator> Sequence_;
};

class SequenceNumberOfUseCondition final : public ComparingCondition<int> {
 public:
  static void Describe(TypeBuilder<SequenceNumberOfUseCondition>& type);

 protected:
  std::optional<int> LiveValue() const override;
  std::string Subject() const override;

 private:
  Ref<BaseExperienceInstigator> Sequence_;
};

class DistanceSinceLastJunctionCondition final : public ComparingCondition<float> {
 public:
  static void Describe(TypeBuilder<DistanceSinceLastJunctionCondition>& type) { DescribeAs(type, "Distance"); }

 protected:
  std::optional<float> LiveValue() const override;
  std::string Subject() const override { return "DistanceSinceLastJunction"; }
};

class DistanceSinceLastTransitionCondition final : public ComparingCondition<float> {
 public:
  static void Describe(TypeBuilder<DistanceSinceLastTransitionCondition>& type) { DescribeAs(type, "Distance"); }

 protected:
  std::optional<float> LiveValue() const override;
  std::string Subject() const override { return "DistanceSinceLastTransition"; }
};

class DistanceSinceLastPowerCondition final : public ComparingCondition<float> {
 public:
  static void Describe(TypeBuilder<DistanceSinceLastPowerCondition>& type) { DescribeAs(type, "Distance"); }

 protected:
  std::optional<float> LiveValue() const override;
  std::string Subject() const override { return "distanceSinceLastPower"; }
};

class TimeSinceLastTransitionCondition final : public ComparingCondition<float> {
 public:
  static void Describe(TypeBuilder<TimeSinceLastTransitionCondition>& type) { DescribeAs(type, "TimeInSeconds"); }

 protected:
  std::optional<float> LiveValue() const override;
  std::string Subject() const override { return "DistanceToLastTransition"; }
};

class TotalDistanceRanCondition final : public ComparingCondition<float> {
 public:
  static void Describe(TypeBuilder<TotalDistanceRanCondition>& type) { DescribeAs(type, "Distance"); }

 protected:
  std::optional<float> LiveValue() const override;
  std::string Subject() const override { return "TotalDistanceRan"; }
};

class RunnerElevationCondition final : public ComparingCondition<float> {
 public:
  static void Describe(TypeBuilder<RunnerElevationCondition>& type) { DescribeAs(type, "Elevation"); }

 protected:
  std::optional<float> LiveValue() const override;
  std::string Subject() const override { return "RunnerElevation"; }
};

class RunnerHealthCondition final : public ComparingCondition<int> {
 public:
  static void Describe(TypeBuilder<RunnerHealthCondition>& type) { DescribeAs(type, "Health"); }

 protected:
  std::optional<int> LiveValue() const override;
  std::string Subject() const override { return "CurrentHealth"; }
};

class ScoreCondition final : public ComparingCondition<int> {
 public:
  static void Describe(TypeBuilder<ScoreCondition>& type) { DescribeAs(type, "Score"); }

 protected:
  std::optional<int> LiveValue() const override;
  std::string Subject() const override { return "CurrentScore"; }
};

class ScoreMultiplierCondition final : public ComparingCondition<float> {
 public:
  static void Describe(TypeBuilder<ScoreMultiplierCondition>& type) { DescribeAs(type, "Multiplier"); }

 protected:
  std::optional<float> LiveValue() const override;
  std::string Subject() const override { return "CurrentScoreMultiplier"; }
};

}  // namespace Ostrel::Nembra::RunnerMode
