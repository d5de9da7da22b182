/*
 * Forces transitions on the planner of the road by hand. Each forcing function looks the planner
 * up anew, fills a SelectedTransition from the configured sequences and hands it to
 * ForcePlanNextTransition; without a planner that permits this, it does nothing. The straight way
 * chooses its target by the theme at hand, the fork takes its ways as configured, and the combined
 * operation runs both from a routine.
 */
#include "game/track/planning/transitions/force_transition_controller.h"

#include "framework/objects/service_locator.h"
#include "framework/random/system_random.h"
#include "game/track/follow_lands.h"
#include "game/track/themes/segment_theme.h"

namespace Vantor {

EnumNames<TransitionType> NamesOf(TransitionType) {
  using enum TransitionType;
  static constexpr std::pair<std::string_view, TransitionType> names[] = {
      {"Straight", Straight}, {"Branching", Branching}, {"StraightAndBranching", StraightAndBranching}};
  return names;
}

void ForceTransitionController::Describe(TypeBuilder<ForceTransitionController>& type) {
  using C = ForceTransitionController;
  type.Field("MossvaleStraightTransitionSequence", &C::MossvaleStraightTransitionSequence_)
      .Field("CindergorgeStraightTransitionSequence", &C::CindergorgeStraightTransitionSequence_)
      .Field("GenericStraightTransitionSequence", &C::GenericStraightTransitionSequence_)
      .Field("UseGenericTransition", &C::UseGenericTransition_)
      .Field("BranchingTransitionSequences", &C::BranchingTransitionSequences_)
      .Field("SignPostTags", &C::SignPostTags_)
      .Field("TransitionType", &C::TransitionType_)
      .Operation("ForceStraightTransition", &C::ForceStraightTransition)
      .Operation("ForceBranchingTransition", &C::ForceBranchingTransition)
      .Operation("ForceStraightAndBranchingTransition", &C::ForceStraightAndBranchingTransition);
}

// Null both when no planner is registered and when it refuses forcing. A planner is a service only
// while a road is planned, so do not keep the pointer across a wait.
static BaseTransitionPlanner* WillingPlanner() {
  auto* const planner = ServiceLocator::Find<BaseTransitionPlanner>();
  return planner && planner->EnableForceTransition ? planner : nullptr;
}

Ref<BaseExperienceInstigator> ForceTransitionController::StraightTarget() const {
  if (UseGenericTransition_) return GenericStraightTransitionSequence_;
  const TrackSystem* const road = RoadOfTheRun();
  const auto here = road ? road->GetCurrentTrackNode() : nullptr;
  if (!here || !here->Theme()) return nullptr;
  const std::string& land = here->Theme()->Name();  // variants of a theme are named theme_variant
  // find gives npos for a name without an underscore, and substr then keeps the whole name:
  // "mossvale" and "mossvale_night" both match. The comparison respects case.
  return land.substr(0, land.find('_')) == "mossvale" ? MossvaleStraightTransitionSequence_
                                                      : CindergorgeStraightTransitionSequence_;
}

void ForceTransitionController::ForceStraightTransition() {
  BaseTransitionPlanner* const planner = WillingPlanner();
  if (!planner) return;
  // Null if the field is unset or no theme is known; in the list it would count as one way, not as
  // no transition.
  if (const auto target = StraightTarget()) {
    planner->ForcePlanNextTransition({.Instigators = {target}, .PauseOrchestratorMetrics = true});
  }
}

void ForceTransitionController::ForceBranchingTransition() {
  BaseTransitionPlanner* const planner = WillingPlanner();
  if (!planner) return;
  // 0 makes an L-shaped fork, which does not bend left since LTurnLeft stays false.
  const bool bends = SystemRandomRandomNumberGenerator::GlobalSharedInstance().ValueFrom0To(2) == 0;
  planner->ForcePlanNextTransition({.Instigators = BranchingTransitionSequences_,
                                    .SignPostTags = SignPostTags_,
                                    .TwoWayJunctionType = bends ? SubJunctionType::LShaped : SubJunctionType::TShaped,
                                    .PauseOrchestratorMetrics = true});
}

void ForceTransitionController::ForceStraightAndBranchingTransition() {
  StartRoutine(ForceStraightAndBranchingTransitionRoutine());
}

Routine ForceTransitionController::ForceStraightAndBranchingTransitionRoutine() {
  if (!Services().Contains<BaseTransitionPlanner>()) co_return;
  ForceStraightTransition();
  // The planner may be gone after the wait, so the next call looks it up again.
  co_await Seconds(1);
  ForceBranchingTransition();
}

}  // namespace Vantor
