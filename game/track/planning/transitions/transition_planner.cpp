/*
 * Chooses what follows the current sequence while a road is planned: nothing yet, one sequence, or
 * a fork of two or three. SelectTransition serves a forced request first, then a pending return
 * from an earlier detour, and after that draws by weight among the usable open and specific
 * transitions. DrawBranches picks one entry per branch, and OrderBranches settles the shape of the
 * fork and which way gets which entry. The pending return is kept between calls in
 * transitioningBack_ and shouldTransitionBackTo_. Initialize has to run before a selection, since
 * it supplies the random numbers and sets up the conditions.
 */
#include "game/track/planning/transitions/transition_planner.h"

#include <algorithm>

#include "engine/log/log.h"
#include "framework/random/random_utilities.h"
#include "game/track/experiences/linear_experience_sequence.h"

namespace Ostrel::Nembra::RunnerMode {

// The argument's value is ignored; its type alone picks the overload.
EnumNames<BranchOrder> NamesOf(BranchOrder) {
  using enum BranchOrder;
  static constexpr std::pair<std::string_view, BranchOrder> names[] = {
      {"FixedBranchOrder", FixedBranchOrder},
      {"MixLeftRightBranchOrder", MixLeftRightBranchOrder},
      {"MixAllBranchOrder", MixAllBranchOrder}};
  return names;
}
// The using enum has to stay inside the function, because LJunctionTurnDirection has a Random of
// its own.
EnumNames<LJunctionBranchOrder> NamesOf(LJunctionBranchOrder) {
  using enum LJunctionBranchOrder;
  static constexpr std::pair<std::string_view, LJunctionBranchOrder> names[] = {
      {"Random", Random}, {"LeftIsMiddle", LeftIsMiddle}, {"RightIsMiddle", RightIsMiddle}};
  return names;
}
EnumNames<LJunctionTurnDirection> NamesOf(LJunctionTurnDirection) {
  using enum LJunctionTurnDirection;
  static constexpr std::pair<std::string_view, LJunctionTurnDirection> names[] = {
      {"Random", Random}, {"TurnLeft", TurnLeft}, {"TurnRight", TurnRight}};
  return names;
}

// ---- data ----

void TwoWayTransitionTypeWeights::Describe(TypeBuilder<TwoWayTransitionTypeWeights>& type) {
  type.Field("WeightedTwoWayTransitions", &TwoWayTransitionTypeWeights::WeightedTwoWayTransitions)
      .Field("TotalWeight", &TwoWayTransitionTypeWeights::TotalWeight);
}
// Weights below 0 count as 0, just as in GetTwoWayTransitionType, so the sum matches the steps by
// which the draw walks the list.
float FixedWeightedTwoWayTransitionTypes::GetTotalWeight() const {
  if (TotalWeight > 0) return TotalWeight;
  float total = 0;
  for (const WeightedSubJunctionType& type : WeightedTwoWayTransitions) total += std::max(type.Weight, 0.f);
  return total;
}
// Walks the list, taking weights off the drawn number until it falls inside one. With weights 1
// and 3 and no TotalWeight, a draw of 2.5 misses the first kind, becomes 1.5 and hits the second.
// With TotalWeight 10, a draw of 8 shrinks to 7 and then 4 without a hit, so the last kind is
// returned.
SubJunctionType FixedWeightedTwoWayTransitionTypes::GetTwoWayTransitionType(IRandomNumberGenerator& random) const {
  auto drawn = SubJunctionType::TShaped;
  float left = random.ValueFrom0To(GetTotalWeight());
  for (const WeightedSubJunctionType& type : WeightedTwoWayTransitions) {
    // Set before the test, so that the last kind is still at hand when the loop ends without a
    // hit, be it through a large TotalWeight or through rounding.
    drawn = type.SubTransitionType;
    if (left < type.Weight) return drawn;
    left -= std::max(type.Weight, 0.f);
  }
  return drawn;
}

void TransitionEntryWeightedListElement::Describe(TypeBuilder<TransitionEntryWeightedListElement>& type) {
  using E = TransitionEntryWeightedListElement;
  type.Base<WeightedListElement>()
      .Field("PossibleExperienceInstigator", &E::PossibleExperienceInstigator)
      .Field("TransitionBackToCurrent", &E::TransitionBackToCurrent)
      .Field("SignPostLookTag", &E::SignPostLookTag);
}

void BaseTransition::Describe(TypeBuilder<BaseTransition>& type) {
  type.Field("Weight", &BaseTransition::Weight)
      .Field("BooleanExpression", &BaseTransition::BooleanExpression)
      .Field("TransitionBranches", &BaseTransition::TransitionBranches)
      .Field("BranchOrder", &BaseTransition::BranchOrder)
      .Field("LJunctionBranchOrder", &BaseTransition::LJunctionBranchOrder)
      .Field("LJunctionTurnDirection", &BaseTransition::LJunctionTurnDirection)
      .Field("WeightedTwoWayTransitionTypes", &BaseTransition::WeightedTwoWayTransitionTypes);
}

void Transition::TransitionInstigator::Describe(TypeBuilder<TransitionInstigator>& type) {
  type.Field("ExperienceInstigator", &TransitionInstigator::ExperienceInstigator)
      .Field("TriggerTransitionAtEnd", &TransitionInstigator::TriggerTransitionAtEnd);
}
void Transition::Describe(TypeBuilder<Transition>& type) {
  type.Base<BaseTransition>()
      .Field("TransitionInstigators", &Transition::TransitionInstigators)
      .Field("CurrentExperienceInstigator", &Transition::CurrentExperienceInstigator)
      .Field("TriggerTransitionAtEnd", &Transition::TriggerTransitionAtEnd);
}

void OpenTransition::Describe(TypeBuilder<OpenTransition>& type) {
  type.Base<BaseTransition>()
      .Field("ShouldPauseOrchestratorMetrics", &OpenTransition::ShouldPauseOrchestratorMetrics)
      .Field("IsOverridingNormalWeights", &OpenTransition::IsOverridingNormalWeights)
      .Field("TransitionFeatures", &OpenTransition::TransitionFeatures);
}

// The lists are registered without their trailing underscore, and CheckContent builds its paths
// from the same names. The state of the road is left out, as it belongs to a single planning run.
void TransitionPlanner::Describe(TypeBuilder<TransitionPlanner>& type) {
  type.Base<BaseTransitionPlanner>()
      .Field("Transitions", &TransitionPlanner::Transitions_)
      .Field("OpenTransitions", &TransitionPlanner::OpenTransitions_);
}

// Complains about content that the selection could not use. It goes on after a complaint, so one
// pass can report several problems of the same transition.
static void CheckTransition(const BaseTransition& transition, bool needsCondition, const Reader& reader) {
  const auto& branches = transition.TransitionBranches;
  if (needsCondition && transition.BooleanExpression.IsEmpty()) {
    reader.Inside("BooleanExpression").Complain("the condition is missing, so the transition can never be used");
  }
  if (branches.empty() || branches.size() > 3)
    reader.Inside("TransitionBranches").Complain("there must be one, two or three branches");
  for (const auto& branch : branches) {
    const auto leadsNowhere = [](const auto& entry) { return !entry.PossibleExperienceInstigator; };
    // A single entry without a sequence is enough for a complaint, even beside good ones, because
    // the draw in DrawBranches could land on it.
    if (branch.Count() > 0 && std::ranges::none_of(branch, leadsNowhere)) continue;
    reader.Inside("TransitionBranches").Complain("a branch leads nowhere");
  }
  // OrderBranches draws a kind for exactly two branches, so one or three branches need no weights
  // here.
  if (branches.size() == 2 && transition.WeightedTwoWayTransitionTypes.GetTotalWeight() <= 0) {
    reader.Inside("WeightedTwoWayTransitionTypes").Complain("a fork with two ways needs at least one kind");
  }
}

// Such a transition is used without resolving its condition, so CheckContent lets the condition be
// empty. An empty list also gives true here, and CheckContent reports it separately.
static bool OnlyAtEnds(const Transition& transition) {
  return std::ranges::all_of(transition.TransitionInstigators,
                             &Transition::TransitionInstigator::TriggerTransitionAtEnd);
}

void TransitionPlanner::CheckContent(const Reader& reader) const {
  for (std::size_t i = 0; i < Transitions_.size(); ++i) {
    const auto& from = Transitions_[i].TransitionInstigators;
    const Reader inside = reader.Inside("Transitions." + std::to_string(i));
    CheckTransition(Transitions_[i], !OnlyAtEnds(Transitions_[i]), inside);
    if (from.empty())
      inside.Inside("TransitionInstigators").Complain("the list is empty, so the transition can never start");
  }
  for (std::size_t i = 0; i < OpenTransitions_.size(); ++i) {
    // Open transitions need a condition without exception, since SelectOpenTransitions resolves it
    // before adding one.
    CheckTransition(OpenTransitions_[i], true, reader.Inside("OpenTransitions." + std::to_string(i)));
  }
}

// ---- start and end of a road ----

template <class Visit>
void TransitionPlanner::VisitAll(Visit visit) const {
  for (const Transition& transition : Transitions_) visit(transition);
  for (const OpenTransition& transition : OpenTransitions_) visit(transition);
}

// Drops the pending return and any forced request not yet served. Initialize calls this too, so a
// request made before it is lost.
void TransitionPlanner::Forget() {
  transitioningBack_.clear();
  shouldTransitionBackTo_ = nullptr;
  requested_ = {};
}

void TransitionPlanner::Initialize(IRandomNumberGenerator& random) {
  Forget();
  // Just the address is kept, so the generator must live until Teardown or the next Initialize.
  random_ = &random;
  VisitAll([](const BaseTransition& transition) { transition.BooleanExpression.SetupExpression(); });
}

void TransitionPlanner::Teardown() {
  Forget();
  random_ = nullptr;
  VisitAll([](const BaseTransition& transition) { transition.BooleanExpression.TearDownExpression(); });
}

// ---- finding usable transitions ----

TransitionPlanner::Candidates TransitionPlanner::SelectOpenTransitions(bool canBranchOut) const {
  // Usable transitions are gathered in two lists, and the usual ones are dropped as soon as one
  // overriding transition is usable. For a usual A, an overriding B and a usual C, all with true
  // conditions, A is collected first, C is skipped, and B alone is returned.
  Candidates usual, overriding;
  for (const OpenTransition& transition : OpenTransitions_) {
    if (!canBranchOut && transition.TransitionBranches.size() > 1) continue;
    // Once an overriding transition is found, the conditions of later usual ones are no longer
    // resolved.
    if (overriding.Count() > 0 && !transition.IsOverridingNormalWeights) continue;
    if (!transition.BooleanExpression.Resolve()) continue;
    (transition.IsOverridingNormalWeights ? overriding : usual).Add({{transition.Weight}, &transition, &transition});
  }
  return overriding.Count() > 0 ? overriding : usual;
}

void TransitionPlanner::SelectSpecificTransitions(const TrackContext& context,
                                                  const Ref<BaseExperienceInstigator>& current, bool canBranchOut,
                                                  Candidates& candidates) const {
  for (const Transition& transition : Transitions_) {
    if (!canBranchOut && transition.TransitionBranches.size() > 1) continue;
    // A sequence listed twice adds the transition twice, so its weight counts double in the draw.
    for (const auto& [instigator, triggersAtEnd] : transition.TransitionInstigators) {
      if (instigator != current) continue;
      // A sequence that transitions may not interrupt has to run to its end, even if the entry
      // does not ask for that.
      const bool waitsForEnd = triggersAtEnd || !current->CheckCanBeInterruptedBy(SequenceInterruption::Transition);
      // Either the end or the condition decides, not both: when waiting for the end, the condition
      // is not looked at.
      const bool canBeUsed = waitsForEnd ? current->HasReachedEnd(context) : transition.BooleanExpression.Resolve();
      if (canBeUsed) candidates.Add({{transition.Weight}, &transition});
    }
  }
}

bool TransitionPlanner::CanPlaceNonChoiceBeforeNextTransition(const TrackContext& context,
                                                              Ref<BaseExperienceInstigator> current) {
  // Passes true for canBranchOut so that forks count as well. Open transitions, a forced request
  // and a pending return play no part in the answer.
  Candidates candidates;
  SelectSpecificTransitions(context, current, true, candidates);
  return candidates.Count() == 0;
}

// ---- choosing a transition ----

SelectedTransition TransitionPlanner::SelectTransition(const TrackContext& context,
                                                       Ref<BaseExperienceInstigator> current, bool canBranchOut) {
  const bool canBeInterrupted = current->CheckCanBeInterruptedBy(SequenceInterruption::Transition);
  // If the current sequence cannot be interrupted, the request stays stored and is tried again at
  // the next call.
  if (!requested_.Instigators.empty() && canBeInterrupted) {
    transitioningBack_ = requested_.Instigators;
    // A request during a detour keeps the first origin. If A was left for B and C is then forced
    // during B, the road returns from C to A, not to B.
    if (!shouldTransitionBackTo_) shouldTransitionBackTo_ = current;
    for (const auto& instigator : requested_.Instigators) {
      Log("[TransitionPlanner] chose to (Force) transition to : " + instigator->Name());
    }
    // Hands the request out and empties the member in one step, so it is served once.
    return std::exchange(requested_, {});
  }
  // While a return is pending, nothing is drawn, not even an overriding open transition.
  if (!transitioningBack_.empty()) return TransitionBack(context, current);

  Candidates candidates;
  if (canBeInterrupted || current->HasReachedEnd(context)) {
    candidates = SelectOpenTransitions(canBranchOut);
    // SelectOpenTransitions never mixes the two sorts, so the first candidate speaks for the whole
    // list. Open is set for every candidate at this point, as the specific ones are added
    // afterwards.
    const bool overridden = candidates.Count() > 0 && candidates[0].Open->IsOverridingNormalWeights;
    if (!overridden) SelectSpecificTransitions(context, current, canBranchOut, candidates);
  }
  const Candidate* const drawn = candidates.Get(*random_);
  // An empty selection tells the caller that no transition takes place now.
  if (!drawn) return {};
  SelectedTransition selected = DrawBranches(*drawn->Transition, current);
  if (drawn->Open && !selected.Instigators.empty()) {
    selected.PauseOrchestratorMetrics = drawn->Open->ShouldPauseOrchestratorMetrics;
    selected.TransitionFeatures = drawn->Open->TransitionFeatures;
  }
  return selected;
}

// Expects the sequence the road is on now. If that is one of the detours, it waits for the end and
// then leads back; if it is another one, such as the other way of a fork, the return is given up
// and an empty selection comes back. The next call then chooses normally.
SelectedTransition TransitionPlanner::TransitionBack(const TrackContext& context,
                                                     const Ref<BaseExperienceInstigator>& current) {
  SelectedTransition back;
  if (std::ranges::find(transitioningBack_, current) != transitioningBack_.end()) {
    // Leaves the state untouched, so the return is still pending at the next call.
    if (!current->HasReachedEnd(context)) return {};
    Log("[TransitionPlanner] chose to transition back to : " + shouldTransitionBackTo_->Name());
    back.Instigators = {shouldTransitionBackTo_};
    back.SignPostTags = {nullptr};
  }
  transitioningBack_.clear();
  shouldTransitionBackTo_ = nullptr;
  return back;
}

SelectedTransition TransitionPlanner::DrawBranches(const BaseTransition& transition,
                                                   const Ref<BaseExperienceInstigator>& current) {
  SelectedTransition selected;
  // Collected locally and stored after the loop, so a branch that fails midway leaves no return
  // pending.
  std::vector<Ref<BaseExperienceInstigator>> comingBack;
  for (const auto& branch : transition.TransitionBranches) {
    const TransitionEntryWeightedListElement* const drawn = branch.Get(*random_);
    if (!drawn || !drawn->PossibleExperienceInstigator) {
      LogError("A branch of a transition leads nowhere: it is passed over", this);
      return {};
    }
    selected.Instigators.push_back(drawn->PossibleExperienceInstigator);
    selected.SignPostTags.push_back(drawn->SignPostLookTag);
    if (drawn->TransitionBackToCurrent) comingBack.push_back(drawn->PossibleExperienceInstigator);
    Log("[TransitionPlanner] chose to transition to : " + drawn->PossibleExperienceInstigator->Name());
  }
  if (!comingBack.empty()) {
    // Sequences are remembered, not positions, so the reordering below does not disturb the
    // return.
    shouldTransitionBackTo_ = current;
    transitioningBack_ = std::move(comingBack);
  }
  OrderBranches(transition, selected);
  return selected;
}

// Works out a permutation of the branches and applies it to the sequences and their signs alike.
void TransitionPlanner::OrderBranches(const BaseTransition& transition, SelectedTransition& selected) {
  const std::size_t count = selected.Instigators.size();
  if (count < 2) return;
  bool swapsMiddle = false;
  if (count == 2) {
    selected.TwoWayJunctionType = transition.WeightedTwoWayTransitionTypes.GetTwoWayTransitionType(*random_);
    using Direction = RunnerMode::LJunctionTurnDirection;
    const Direction direction = transition.LJunctionTurnDirection;
    // Decided for other two-way kinds too, so a Random direction uses up a random number even when
    // the fork is not L-shaped.
    selected.LTurnLeft =
        direction == Direction::Random ? random_->ValueFrom0To(2) == 0 : direction == Direction::TurnLeft;
    // An L to the left has a left way and the middle one, so the left branch would normally turn.
    // LeftIsMiddle wants it straight on, hence the swap. For an L to the right, the same holds for
    // the right branch and RightIsMiddle.
    swapsMiddle =
        selected.TwoWayJunctionType == SubJunctionType::LShaped &&
        transition.LJunctionBranchOrder == (selected.LTurnLeft ? RunnerMode::LJunctionBranchOrder::LeftIsMiddle
                                                               : RunnerMode::LJunctionBranchOrder::RightIsMiddle);
  }
  std::vector<int> order(count);
  for (std::size_t i = 0; i < count; ++i) order[i] = static_cast<int>(i);
  switch (transition.BranchOrder) {
    case BranchOrder::FixedBranchOrder:
      if (swapsMiddle) std::ranges::reverse(order);
      break;
    case BranchOrder::MixLeftRightBranchOrder:
      // Reversing three branches turns 0, 1, 2 into 2, 1, 0, so the middle one keeps its place.
      if (random_->ValueFrom0To(2) == 0) std::ranges::reverse(order);
      break;
    case BranchOrder::MixAllBranchOrder: RandomUtilities::Shuffle(order, *random_); break;
  }
  // The copy is needed because the loop overwrites selected while reading. With order 1, 0, the
  // first slot would otherwise be lost before the second one takes it.
  const SelectedTransition drawn = selected;
  for (std::size_t i = 0; i < count; ++i) {
    selected.Instigators[i] = drawn.Instigators[order[i]];
    selected.SignPostTags[i] = drawn.SignPostTags[order[i]];
  }
}

void TransitionPlanner::ForcePlanNextTransition(SelectedTransition transition) {
  // Replaces an earlier request that was not served yet; one without sequences thereby cancels it.
  // The branches are later returned in the order given here, without passing through
  // OrderBranches.
  requested_ = std::move(transition);
  // Gives each sequence a sign entry, null where the caller named none, so the two lists can be
  // read by the same index.
  requested_.SignPostTags.resize(requested_.Instigators.size());
}

// Adds to what the list already holds. For specific transitions it names the sequences they start
// from as well as those they lead to.
void TransitionPlanner::GetAllReferencedInstigators(std::vector<Ref<BaseExperienceInstigator>>& instigators) const {
  const auto addBranches = [&](const BaseTransition& transition) {
    for (const auto& branch : transition.TransitionBranches) {
      for (const auto& entry : branch) AddOnce(instigators, entry.PossibleExperienceInstigator);
    }
  };
  for (const Transition& transition : Transitions_) {
    if (transition.TransitionInstigators.empty()) continue;  // it never starts
    for (const auto& from : transition.TransitionInstigators) AddOnce(instigators, from.ExperienceInstigator);
    addBranches(transition);
  }
  for (const auto& transition : OpenTransitions_) addBranches(transition);
}

// The pointers lead into Transitions_, so they hold as long as the planner lives and that list is
// not changed. Conditions of open transitions are not included.
std::vector<const IBooleanExpression*> TransitionPlanner::GetAllBooleanExpression() const {
  const auto mayInterrupt = [](const Transition::TransitionInstigator& from) {
    return !from.TriggerTransitionAtEnd ||
           (from.ExperienceInstigator &&
            from.ExperienceInstigator->CheckCanBeInterruptedBy(SequenceInterruption::Transition));
  };
  std::vector<const IBooleanExpression*> conditions;
  for (const Transition& transition : Transitions_) {
    // A transition without starting sequences drops out here, since any_of is false for an empty
    // list.
    if (std::ranges::any_of(transition.TransitionInstigators, mayInterrupt)) {
      conditions.push_back(&transition.BooleanExpression);
    }
  }
  return conditions;
}

}  // namespace Ostrel::Nembra::RunnerMode
