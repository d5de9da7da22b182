#pragma once
#include "game/track/planning/condition_expression.h"
#include "game/track/planning/junction_settings.h"
#include "game/track/planning/transitions/base_transition_planner.h"

namespace Ostrel::Nembra::RunnerMode {

// Which way out of a fork leads to which branch.
enum class BranchOrder { FixedBranchOrder, MixLeftRightBranchOrder, MixAllBranchOrder };
EnumNames<BranchOrder> NamesOf(BranchOrder);
enum class LJunctionBranchOrder { Random, LeftIsMiddle, RightIsMiddle };  // the middle one goes straight on
EnumNames<LJunctionBranchOrder> NamesOf(LJunctionBranchOrder);
enum class LJunctionTurnDirection { Random, TurnLeft, TurnRight };
EnumNames<LJunctionTurnDirection> NamesOf(LJunctionTurnDirection);

// What a branch may lead to.
struct TransitionEntryWeightedListElement : WeightedListElement {
  Ref<BaseExperienceInstigator> PossibleExperienceInstigator;
  bool TransitionBackToCurrent = false;  // at its end
  Ref<Tag> SignPostLookTag;  // what its sign shows; may be null

  static void Describe(TypeBuilder<TransitionEntryWeightedListElement>& type);
};

struct BaseTransition {
  float Weight = 1;  // against the others that can be used
  CSharpBooleanExpression BooleanExpression;  // when it can be used
  std::vector<WeightedList<TransitionEntryWeightedListElement>> TransitionBranches;  // one to three, from the left
  RunnerMode::BranchOrder BranchOrder = BranchOrder::FixedBranchOrder;
  RunnerMode::LJunctionBranchOrder LJunctionBranchOrder = LJunctionBranchOrder::Random;  // of a fixed order
  RunnerMode::LJunctionTurnDirection LJunctionTurnDirection = LJunctionTurnDirection::Random;
  WeightedList<WeightedSubJunctionType> WeightedTwoWayTransitionTypes =
      FixedWeightedJunctionTypes().WeightedTwoWayJunctions;  // of a fork of two

  static void Describe(TypeBuilder<BaseTransition>& type);
};

// Starts from certain sequences only.
struct Transition : BaseTransition {
  struct TransitionInstigator {
    Ref<BaseExperienceInstigator> ExperienceInstigator;
    bool TriggerTransitionAtEnd = false;  // of it, whatever the condition says

    static void Describe(TypeBuilder<TransitionInstigator>& type);
  };
  std::vector<TransitionInstigator> TransitionInstigators;

  static void Describe(TypeBuilder<Transition>& type);
};

// Starts from any.
struct OpenTransition : BaseTransition {
  bool ShouldPauseOrchestratorMetrics = false;
  bool IsOverridingNormalWeights = false;  // while it can be used, no others than such ones can
  std::vector<Ref<Tag>> TransitionFeatures;

  static void Describe(TypeBuilder<OpenTransition>& type);
};

class TransitionPlanner final : public BaseTransitionPlanner {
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

 private:
  struct Candidate : WeightedListElement {
    const BaseTransition* Transition = nullptr;
    const OpenTransition* Open = nullptr;  // the same, if it is one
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

  // Of the road that is being planned.
  IRandomNumberGenerator* random_ = nullptr;
  std::vector<Ref<BaseExperienceInstigator>> transitioningBack_;  // from the end of these …
  Ref<BaseExperienceInstigator> shouldTransitionBackTo_;  // … to this one
  SelectedTransition requested_;
};

}  // namespace Ostrel::Nembra::RunnerMode
