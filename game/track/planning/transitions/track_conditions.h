/*
 * Defines the yes-or-no conditions that a transition can depend on. ServiceCondition fetches one
 * service and passes it to Holds; ComparingCondition implements Holds by comparing LiveValue with
 * a configured threshold, so the classes built on it supply just the value, its label and their
 * field names. Control enters through Resolve, which for these classes is false while the service
 * is absent. Conditions that need no such service, or more than one, override Resolve. Results are
 * not stored, so each call judges the state of that moment.
 */
#pragma once
#include <algorithm>
#include <optional>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/objects/service_locator.h"
#include "framework/random/system_random.h"
#include "game/coin_meter.h"
#include "game/track/experiences/base_experience.h"
#include "game/track/experiences/experience_sequence.h"
#include "game/track/planning/condition_expression.h"
#include "game/track/planning/track_system_game_state_provider.h"
#include "game/track/runner/runner_pawn_interface.h"
#include "game/track/runner/score_keeper.h"

// The conditions for transitions. Distances are metres, measured to the place that is being planned.
namespace Ostrel::Nembra::RunnerMode {

// Names for the error message, not for the lookup. A service passed to Find needs its own
// specialization: the message builds a std::string from this pointer, which must not be null.
template <class Service>
inline constexpr const char* ServiceName = nullptr;
template <>
inline constexpr const char* ServiceName<TrackContext> = "TrackOrchestrator.TrackContext";
template <>
inline constexpr const char* ServiceName<IRunnerPawn> = "IRunnerPawn";
template <>
inline constexpr const char* ServiceName<ScoreKeeper> = "ScoreKeeper";
template <>
inline constexpr const char* ServiceName<IRunStatsProvider> = "IRunStatsProvider";

// A condition on one service. Without the service it is false and logs an error.
template <class Service>
class ServiceCondition : public BaseCSharpRelationalExpression {
 public:
  bool Resolve() override {
    // Looked up on each call, so the condition holds no pointer to a service that has since been
    // replaced.
    const Service* const service = Find<Service>();
    return service && Holds(*service);
  }

 protected:
  // Resolve calls this only with a service that exists, so an implementation need not check for
  // it. A second service is its own affair, as in TimeSinceLastTransitionCondition.
  virtual bool Holds(const Service& service) const = 0;

  // T need not be the Service of the class, so a condition can ask for further services with the
  // same error message.
  template <class T>
  static const T* Find() {
    if (const T* const service = ServiceLocator::Find<T>()) return service;
    LogError(std::string(ServiceName<T>) + " has not been registered as a service");
    return nullptr;
  }
  // Keeps the label usable while a designer has not yet chosen an asset.
  template <class Asset>
  static std::string NameOrNone(const Ref<Asset>& asset) {
    return asset ? asset->Name() : "N/A";
  }
};

// Compares a live value with a threshold.
template <class Service, class T>
class ComparingCondition : public ServiceCondition<Service> {
 public:
  using Comparison = BaseCSharpRelationalExpression::ComparisonOperator;

  // Until its fields are filled, a condition compares for equality with 0.
  ComparingCondition() = default;
  // For conditions made in code. A derived class offers this constructor only if it inherits it
  // with a using declaration, as the two conditions on the last transition do.
  ComparingCondition(T threshold, Comparison comparison) : Threshold_(threshold), Comparison_(comparison) {}

  std::string GetDisplayName() const final { return Format("{0} {1} {2}", Subject(), Comparison_, Threshold_); }

 protected:
  virtual T LiveValue(const Service& service) const = 0;
  virtual std::string Subject() const = 0;
  // The live value stands on the left, as in the display name: with a threshold of 100 and a
  // greater-than comparison, 120 holds and 80 does not. The this-> is needed because Compare comes
  // from a base that depends on a template parameter.
  bool Holds(const Service& service) const final { return this->Compare(LiveValue(service), Comparison_, Threshold_); }

  // Describes the two private members on behalf of the derived classes, which cannot reach them.
  // Each class picks its own field name for the threshold, while the comparison has the same name
  // everywhere. The returned builder lets the caller add its own fields.
  template <class Condition>
  static TypeBuilder<Condition>& DescribeAs(TypeBuilder<Condition>& type, const char* threshold,
                                            std::same_as<const char*> auto... formerNames) {
    // &Condition::Threshold_ has the type of a member of this base, so the casts turn both
    // pointers into members of Condition. Condition must therefore derive from this very
    // ComparingCondition.
    return type.Field(threshold, static_cast<T Condition::*>(&Condition::Threshold_), formerNames...)
        .Field("Comparison", static_cast<Comparison Condition::*>(&Condition::Comparison_));
  }

 private:
  T Threshold_{};
  Comparison Comparison_ = Comparison::Equal;
};

// ---- of the road ----

class DifficultyCondition final : public ServiceCondition<TrackContext> {
 public:
  DifficultyCondition() = default;
  explicit DifficultyCondition(std::vector<Ref<Tag>> difficulties) : DifficultyIs_(std::move(difficulties)) {}
  static void Describe(TypeBuilder<DifficultyCondition>& type) {
    type.Field("DifficultyIs", &DifficultyCondition::DifficultyIs_);
  }
  std::string GetDisplayName() const override {
    return std::string("CurrentDifficulty == ") + (DifficultyIs_.empty() ? "NA" : "Difficulties");
  }

 protected:
  bool Holds(const TrackContext& context) const override {
    // With an empty list there is nothing to match, so the condition is false at every difficulty.
    return std::ranges::any_of(DifficultyIs_, [&](const auto& tag) { return Tag::TagEquals(tag, context.Difficulty); });
  }

 private:
  std::vector<Ref<Tag>> DifficultyIs_;  // the difficulty must be one of these
};

// Derives from the plain expression because it needs no TrackContext, so it can also be asked
// while no road is planned.
class RandomPercentChanceCondition final : public BaseCSharpRelationalExpression {
 public:
  static void Describe(TypeBuilder<RandomPercentChanceCondition>& type) {
    type.Field("Chances", &RandomPercentChanceCondition::Chances_);
  }
  std::string GetDisplayName() const override { return Format("{0} % Chances", static_cast<int>(Chances_ * 100)); }
  bool Resolve() override {
    // A fresh draw on each call: 0.3 holds in about three of ten calls, and two calls in a row may
    // differ. The comparison is strict, so chances of 0 do not hold even for a draw of 0.
    return SystemRandomRandomNumberGenerator::GlobalSharedInstance().ValueBetween0And1() < Chances_;
  }

 private:
  float Chances_ = 0;  // from 0 to 1
};

// The distance from the last use; without one it counts from the start of the road.
template <class Asset>
float DistanceSince(const std::unordered_map<Ref<Asset>, float>& uses, const std::type_identity_t<Ref<Asset>>& asset,
                    const TrackContext& context) {
  // A missing entry counts as position 0. At 500 m, an asset recorded at 420 m gives 80, and an
  // unused one gives 500. The asset's parameter type takes no part in deduction: the map alone
  // fixes Asset, and a convertible reference is accepted.
  const auto end = uses.find(asset);
  return context.DistanceFromStart - (end == uses.end() ? 0 : end->second);
}

class DistanceSinceExperienceUsedCondition final : public ComparingCondition<TrackContext, float> {
 public:
  static void Describe(TypeBuilder<DistanceSinceExperienceUsedCondition>& type) {
    DescribeAs(type, "Distance").Field("Experience", &DistanceSinceExperienceUsedCondition::Experience_);
  }

 protected:
  std::string Subject() const override { return "distanceSince" + NameOrNone(Experience_); }
  float LiveValue(const TrackContext& context) const override {
    return DistanceSince(context.DistanceToUsedExperiences, Experience_, context);
  }

 private:
  Ref<BaseExperience> Experience_;
};

class DistanceSinceTagUsedCondition final : public ComparingCondition<TrackContext, float> {
 public:
  static void Describe(TypeBuilder<DistanceSinceTagUsedCondition>& type) {
    DescribeAs(type, "Distance").Field("Tag", &DistanceSinceTagUsedCondition::Tag_);
  }

 protected:
  std::string Subject() const override { return "distanceSince" + NameOrNone(Tag_); }
  float LiveValue(const TrackContext& context) const override {
    return DistanceSince(context.DistanceToUsedTags, Tag_, context);
  }

 private:
  Ref<RunnerMode::Tag> Tag_;  // a tag of stretches
};

// Below 1 m while the sequence plays. For a sequence that was never used the distance counts from the end of the
// starting area.
class DistanceSinceSequenceUsedCondition final : public ComparingCondition<TrackContext, float> {
 public:
  static void Describe(TypeBuilder<DistanceSinceSequenceUsedCondition>& type) {
    DescribeAs(type, "Distance").Field("Sequence", &DistanceSinceSequenceUsedCondition::Sequence_);
  }

 protected:
  std::string Subject() const override { return "DistanceSince " + NameOrNone(Sequence_); }
  float LiveValue(const TrackContext& context) const override {
    const auto usage = context.UsedExperienceInstigatorData.find(Sequence_);
    // With a starting area of 60 m, a sequence not yet used gives 140 at the 200 m mark, so that
    // area does not help to reach a minimum distance.
    if (usage == context.UsedExperienceInstigatorData.end()) return context.DistanceFromStartingAreaEnd;
    // The stored number is a position from the start of the road. For the result to stay small
    // while the sequence plays, that position has to move along: 450.5 m planned and 450 m stored
    // give 0.5.
    return context.DistanceFromStart - usage->second.distanceSinceLastUse;
  }

 private:
  Ref<BaseExperienceInstigator> Sequence_;
};

class SequenceNumberOfUseCondition final : public ComparingCondition<TrackContext, int> {
 public:
  static void Describe(TypeBuilder<SequenceNumberOfUseCondition>& type) {
    DescribeAs(type, "NumberOfUse").Field("Sequence", &SequenceNumberOfUseCondition::Sequence_);
  }

 protected:
  std::string Subject() const override { return NameOrNone(Sequence_) + " used"; }
  int LiveValue(const TrackContext& context) const override {
    const auto usage = context.UsedExperienceInstigatorData.find(Sequence_);
    // No entry means no use. A condition with the default comparison and threshold therefore holds
    // until the sequence is first used.
    return usage == context.UsedExperienceInstigatorData.end() ? 0 : usage->second.NumberOfUse;
  }

 private:
  Ref<BaseExperienceInstigator> Sequence_;
};

class DistanceSinceLastJunctionCondition final : public ComparingCondition<TrackContext, float> {
 public:
  static void Describe(TypeBuilder<DistanceSinceLastJunctionCondition>& type) { DescribeAs(type, "Distance"); }

 protected:
  std::string Subject() const override { return "DistanceSinceLastJunction"; }
  float LiveValue(const TrackContext& context) const override {
    // Both positions count from the end of the starting area: 500 m planned and a junction at 350
    // m give 150.
    return context.DistanceFromStartingAreaEnd - context.DistanceToLastJunction;
  }
};

class DistanceSinceLastTransitionCondition final : public ComparingCondition<TrackContext, float> {
 public:
  using ComparingCondition::ComparingCondition;
  static void Describe(TypeBuilder<DistanceSinceLastTransitionCondition>& type) {
    // The last two strings go to Field as former names of "Distance". Keep them as long as stored
    // data may use them.
    DescribeAs(type, "Distance", "DistanceSinceLastTransition", "DistanceToLastTransition");
  }

 protected:
  std::string Subject() const override { return "DistanceSinceLastTransition"; }
  float LiveValue(const TrackContext& context) const override {
    return context.DistanceFromStartingAreaEnd - context.DistanceToLastTransition;
  }
};

class TimeSinceLastTransitionCondition final : public ComparingCondition<TrackContext, float> {
 public:
  using ComparingCondition::ComparingCondition;
  static void Describe(TypeBuilder<TimeSinceLastTransitionCondition>& type) { DescribeAs(type, "TimeInSeconds"); }
  // The base class checks only the context, but LiveValue resolves the run statistics without a
  // check, so both are looked up first. Find logs the one that is missing, and && stops there. The
  // qualified call runs the inherited Resolve; a plain one would call this function again without
  // end.
  bool Resolve() override { return Find<TrackContext>() && Find<IRunStatsProvider>() && ComparingCondition::Resolve(); }

 protected:
  std::string Subject() const override { return "DistanceToLastTransition"; }
  float LiveValue(const TrackContext& context) const override {
    const auto& run = Services().Resolve<IRunStatsProvider>();
    // Both are seconds since the start of the run: 95 s now and a transition at 60 s give 35.
    return static_cast<float>(run.TimeSinceStartOfRun().TotalSeconds()) - context.TimeOfLastTransition;
  }
};

class DistanceSinceLastPowerCondition final : public ComparingCondition<TrackContext, float> {
 public:
  static void Describe(TypeBuilder<DistanceSinceLastPowerCondition>& type) { DescribeAs(type, "Distance"); }

 protected:
  std::string Subject() const override { return "distanceSinceLastPower"; }
  // The context supplies this as a finished distance, so nothing is subtracted, unlike for
  // junctions and transitions.
  float LiveValue(const TrackContext& context) const override { return context.DistanceToLastPowerPickupSegment; }
};

// ---- of the runner ----

class TotalDistanceRanCondition final : public ComparingCondition<IRunnerPawn, float> {
 public:
  static void Describe(TypeBuilder<TotalDistanceRanCondition>& type) { DescribeAs(type, "Distance"); }

 protected:
  std::string Subject() const override { return "TotalDistanceRan"; }
  // Comes from the pawn, so it is the distance already run and not the position of the place being
  // planned.
  float LiveValue(const IRunnerPawn& runner) const override { return runner.TotalDistanceRan(); }
};

class RunnerHealthCondition final : public ComparingCondition<IRunnerPawn, int> {
 public:
  static void Describe(TypeBuilder<RunnerHealthCondition>& type) { DescribeAs(type, "Health"); }

 protected:
  std::string Subject() const override { return "CurrentHealth"; }
  int LiveValue(const IRunnerPawn& runner) const override { return runner.Health().HitPointsRemaining(); }
};

class HasPerksCondition final : public ServiceCondition<IRunnerPawn> {
 public:
  static void Describe(TypeBuilder<HasPerksCondition>& type) {
    type.Field("Perks", &HasPerksCondition::Perks_).Field("HasToMatchAll", &HasPerksCondition::HasToMatchAll_);
  }
  std::string GetDisplayName() const override { return "HasPerks"; }

 protected:
  bool Holds(const IRunnerPawn& runner) const override {
    const ActivePowers* const powers = runner.ActivePowers();
    // Without ActivePowers each id counts as inactive, so the rules below need no case of their
    // own for it.
    const auto isActive = [&](int id) { return powers && powers->GetActivePowerByID(id); };
    // Must stay ahead of the lines that dereference the list. It also means that a missing list
    // holds for a runner without any powers.
    if (!Perks_) return true;
    if (!HasToMatchAll_) return std::ranges::any_of(*Perks_, isActive);
    // all_of is true for an empty range, so the check for empty is what makes an empty list fail
    // in this mode too. With ids 3 and 7 listed and only 3 active, this line gives false, while
    // the any_of above gives true.
    return !Perks_->empty() && std::ranges::all_of(*Perks_, isActive);
  }

 private:
  // Ids of powers that must be active. A missing list always holds, an empty one never does.
  std::optional<std::vector<int>> Perks_;
  bool HasToMatchAll_ = true;  // false: one active power is enough
};

// Whether the coin meter is full.
class PerkMeterCompletedCondition final : public BaseCSharpRelationalExpression {
 public:
  // There is nothing to configure, but the type is registered like the others.
  static void Describe(TypeBuilder<PerkMeterCompletedCondition>&) {}
  bool Resolve() override {
    // Looks the meter up without Find, so a game without a coin meter simply gets false and no
    // error is logged.
    const auto* const meter = ServiceLocator::Find<Vantor::ICoinMeter>();
    return meter && meter->IsFull();
  }
  std::string GetDisplayName() const override { return "PerkMeterFull"; }
};

class ScoreCondition final : public ComparingCondition<ScoreKeeper, int> {
 public:
  static void Describe(TypeBuilder<ScoreCondition>& type) { DescribeAs(type, "Score"); }

 protected:
  std::string Subject() const override { return "CurrentScore"; }
  int LiveValue(const ScoreKeeper& score) const override { return score.CurrentScore; }
};

class ScoreMultiplierCondition final : public ComparingCondition<ScoreKeeper, float> {
 public:
  // The threshold is a float, so a multiplier such as 1.5 can be configured, unlike for the
  // whole-number score.
  static void Describe(TypeBuilder<ScoreMultiplierCondition>& type) { DescribeAs(type, "Multiplier"); }

 protected:
  std::string Subject() const override { return "CurrentScoreMultiplier"; }
  float LiveValue(const ScoreKeeper& score) const override { return score.PlayerScoreMultiplier(); }
};

}  // namespace Ostrel::Nembra::RunnerMode
