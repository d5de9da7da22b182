#pragma once
#include "game/track/planning/condition_expression.h"
#include "game/track/planning/junction_settings.h"
#include "game/track/planning/transitions/base_transition_planner.h"

namespace Ostrel::Nembra::RunnerMode {

// How the branches are distributed over the ways out of a fork.
enum class BranchOrder { FixedBranchOrder, MixLeftRightBranchOrder, MixAllBranchOrder };
EnumNames<BranchOrder> NamesOf(BranchOrder);
// For FixedBranchOrder; the middle branch leads straight on.
enum class LJunctionBranchOrder { Random, LeftIsMiddle, RightIsMiddle };
EnumNames<LJunctionBranchOrder> NamesOf(LJunctionBranchOrder);
enum class LJunctionTurnDirection { Random, TurnLeft, TurnRight };
EnumNames<LJunctionTurnDirection> NamesOf(LJunctionTurnDirection);

// The kinds of forks with two ways. In data also a plain list.
struct TwoWayTransitionTypeWeights {
  WeightedList<WeightedSubJunctionType> WeightedTwoWayTransitions =
      FixedWeightedJunctionTypes().WeightedTwoWayJunctions;
  float TotalWeight = 0;  // above 0: counts as the sum of all weights, and the last kind gets what is left over

  static void Describe(TypeBuilder<TwoWayTransitionTypeWeights>& type);
};
struct FixedWeightedTwoWayTransitionTypes : TwoWayTransitionTypeWeights {
  SubJunctionType GetTwoWayTransitionType(IRandomNumberGenerator& random) const;  // TShaped if the list is empty
  float GetTotalWeight() const;
  float GetWeightForSubJunctionType(SubJunctionType type) const {  // 0 if the list lacks the type
    return RunnerMode::GetWeightForSubJunctionType(WeightedTwoWayTransitions, type);
  }
};

}  // namespace Ostrel::Nembra::RunnerMode

template <>
struct engine::Value<Ostrel::Nembra::RunnerMode::FixedWeightedTwoWayTransitionTypes> {
  using Types = Ostrel::Nembra::RunnerMode::FixedWeightedTwoWayTransitionTypes;
  using Weights = Ostrel::Nembra::RunnerMode::TwoWayTransitionTypeWeights;
  static void Read(Types& to, const DataNode& data, const Reader& reader) {
    if (data.IsList())
      return Value<decltype(to.WeightedTwoWayTransitions)>::Read(to.WeightedTwoWayTransitions, data, reader);
    Value<Weights>::Read(to, data, reader);
  }
  static void Copy(Types& to, const Types& from, const Copier& copier) { Value<Weights>::Copy(to, from, copier); }
  static void Write(const Types& from, DataWriter& data) { Value<Weights>::Write(from, data); }
};

namespace Ostrel::Nembra::RunnerMode {

// A sequence that a branch may lead to.
struct TransitionEntryWeightedListElement : WeightedListElement {
  Ref<BaseExperienceInstigator> PossibleExperienceInstigator;
  bool TransitionBackToCurrent = false;  // return to the current sequence when this one ends
  Ref<Tag> SignPostLookTag;  // the sign at this way; may be null

  static void Describe(TypeBuilder<TransitionEntryWeightedListElement>& type);
};

struct BaseTransition {
  float Weight = 0;  // relative to the other usable transitions; 0: never drawn
  CSharpBooleanExpression BooleanExpression;  // condition for using the transition
  std::vector<WeightedList<TransitionEntryWeightedListElement>> TransitionBranches;  // one to three, from the left
  RunnerMode::BranchOrder BranchOrder = BranchOrder::FixedBranchOrder;
  // Only counts for FixedBranchOrder.
  RunnerMode::LJunctionBranchOrder LJunctionBranchOrder = LJunctionBranchOrder::Random;
  RunnerMode::LJunctionTurnDirection LJunctionTurnDirection = LJunctionTurnDirection::Random;
  FixedWeightedTwoWayTransitionTypes WeightedTwoWayTransitionTypes;  // for forks with two ways

  static void Describe(TypeBuilder<BaseTransition>& type);
};

// A transition from certain sequences only.
struct Transition : BaseTransition {
  struct TransitionInstigator {
    Ref<BaseExperienceInstigator> ExperienceInstigator;
    bool TriggerTransitionAtEnd = false;  // at the end of the sequence, without regard to BooleanExpression

    static void Describe(TypeBuilder<TransitionInstigator>& type);
  };
  std::vector<TransitionInstigator> TransitionInstigators;
  // Older files have these two beside the list, which alone counts.
  Ref<BaseExperienceInstigator> CurrentExperienceInstigator;
  bool TriggerTransitionAtEnd = false;

  static void Describe(TypeBuilder<Transition>& type);
};

// A transition from any sequence.
struct OpenTransition : BaseTransition {
  bool ShouldPauseOrchestratorMetrics = false;
  bool IsOverridingNormalWeights = false;  // while it can be used, only transitions with this flag are drawn
  std::vector<Ref<Tag>> TransitionFeatures;

  static void Describe(TypeBuilder<OpenTransition>& type);
};

class TransitionPlanner final : public BaseTransitionPlanner, public IConditionUser {
 public:
  static void Describe(TypeBuilder<TransitionPlanner>& type);
  void CheckContent(const Reader& reader) const;

  void Initialize(IRandomNumberGenerator& random) override;
  void Teardown() override;
  SelectedTransition SelectTransition(const TrackContext& context, Ref<BaseExperienceInstigator> current,
                                      bool canBranchOut) override;
  bool CanPlaceNonChoiceBeforeNextTransition(const TrackContext& context,
                                             Ref<BaseExperienceInstigator> current) override;
  void ForcePlanNextTransition(SelectedTransition transition) override;
  void GetAllReferencedInstigators(std::vector<Ref<BaseExperienceInstigator>>& instigators) const override;
  // The conditions of all transitions from certain sequences, but not of those that can only wait for an end.
  std::vector<const IBooleanExpression*> GetAllBooleanExpression() const override;

 private:
  struct Candidate : WeightedListElement {
    const BaseTransition* Transition = nullptr;
    const OpenTransition* Open = nullptr;  // the same transition, null for other kinds
  };
  using Candidates = WeightedList<Candidate>;

  void Forget();
  template <class Visit>
  void VisitAll(Visit visit) const;
  Candidates SelectOpenTransitions(bool canBranchOut) const;
  void SelectSpecificTransitions(const TrackContext& context, const Ref<BaseExperienceInstigator>& current,
                                 bool canBranchOut, Candidates& candidates) const;
  SelectedTransition TransitionBack(const TrackContext& context, const Ref<BaseExperienceInstigator>& current);
  SelectedTransition DrawBranches(const BaseTransition& transition, const Ref<BaseExperienceInstigator>& current);
  void OrderBranches(const BaseTransition& transition, SelectedTransition& selected);

  std::vector<Transition> Transitions_;
  std::vector<OpenTransition> OpenTransitions_;

  // State of the road that is being planned.
  IRandomNumberGenerator* random_ = nullptr;
  // Sequences at whose end the road returns to shouldTransitionBackTo_.
  std::vector<Ref<BaseExperienceInstigator>> transitioningBack_;
  Ref<BaseExperienceInstigator> shouldTransitionBackTo_;  // the sequence to which the road returns
  SelectedTransition requested_;
};

}  // namespace Ostrel::Nembra::RunnerMode
