// The orchestrator's decisions about forks, bends and transitions between sequences.
#include "engine/log/log.h"
#include "game/track/experiences/compound_experience.h"
#include "game/track/planning/track_orchestrator.h"
#include "game/track/planning/transitions/base_transition_planner.h"
#include "game/track/themes/segment_theme.h"

namespace Ostrel::Nembra::RunnerMode {

// Metres. No junction is planned if a transition may come within this distance behind the road that is always planned.
static constexpr float TransitionLookAhead = 84;

// ---- transitions to other sequences ----

// Whether the way is inside a CompoundExperience whose last stretch was chosen for all ways out of the last fork, but
// is not planned yet on this one.
static bool IsInSetPiece(const std::shared_ptr<IExperience>& last,
                         const std::deque<std::shared_ptr<IExperience>>& ahead) {
  if (!last || ahead.empty()) return false;
  const Ref<const BaseExperience> next = ahead.front()->Source();
  // A stored stretch without a source fails the cast, so two stretches that both lack a source do
  // not count as one set piece.
  return dynamic_cast<const CompoundExperience*>(next.Get()) && last->Source() == next;
}

// Asks the planner for a transition and, if it names an instigator, switches way_ or fills
// waysAhead_. After Branching the junction is already in place.Experience; after Straight only the
// sequence has changed and the stretch itself must still be taken from it.
TrackOrchestrator::TransitionKind TrackOrchestrator::PlanTransition(Place& place) {
  const float distance = context_.DistanceFromStartingAreaEnd;
  if (!Transitions() || !waysAhead_.empty() || IsInSetPiece(way_.LastSelected, way_.Ahead)) return TransitionKind::None;
  // A sequence made by a generator is not asked whether it may be interrupted. Another one must
  // allow it or have reached its end.
  if (!way_.Generator && !way_.Sequence->CheckCanBeInterruptedBy(SequenceInterruption::Transition) &&
      !way_.Sequence->HasReachedEnd(context_)) {
    return TransitionKind::None;
  }
  // With a minimum of 200 and the last transition at 300, a stretch at 499 is refused and one at
  // 500 goes on to the planner.
  if (distance - lastTransitionAt_ < configuration_->MinDistanceBetweenTransitions) return TransitionKind::None;

  const SelectedTransition selected =
      Transitions()->SelectTransition(context_, way_.Instigator, !way_.LastWasStraightTurn);
  if (selected.Instigators.empty()) return TransitionKind::None;
  place.SignPostTags = selected.SignPostTags;
  place.Features = selected.TransitionFeatures;
  // The stored stretches belong to the sequence that is being left. ForkInto copies way_, so they
  // must be gone before it runs, or the ways out would still play them.
  way_.Ahead.clear();

  // Compares the old state with the new one, so it must stand before notTrackingMetrics_ is
  // overwritten.
  resumedMetrics_ = notTrackingMetrics_ && !selected.PauseOrchestratorMetrics;
  if (!notTrackingMetrics_ && selected.PauseOrchestratorMetrics) {
    lastMetricPauseAt_ = distance;
    themeBeforeMetricPause_ = way_.LastExperience ? way_.LastExperience->SegmentThemeAddressable() : "";
  }
  notTrackingMetrics_ = selected.PauseOrchestratorMetrics;
  const float pause = distance - lastMetricPauseAt_;

  const bool branches = selected.Instigators.size() > 1;
  if (branches) {
    ForkInto(selected.Instigators);
    place.Experience =
        MakeJunction(selected.Instigators.size() > 2 ? &JunctionSettings::ThreeWayJunctionBlueprintContract
                                                     : TwoWayJunction(selected.TwoWayJunctionType, selected.LTurnLeft),
                     true);
    place.Previous = way_.LastExperience;
    for (Way& way : waysAhead_) TakeJunction(way, place.Experience);
    lastJunctionAt_ = distance;
  } else {
    const Ref<BaseExperienceInstigator>& instigator = selected.Instigators[0];
    // Only a different instigator starts from its beginning, and not when metrics resume.
    // Otherwise the sequence goes on from where it stands.
    Play(way_, instigator, !resumedMetrics_ && instigator != way_.Instigator);
    if (resumedMetrics_) way_.Sequence->Resume(pause);
    RecordUsage(instigator, !resumedMetrics_);
  }
  // A pause does not count towards the distance between transitions. With a transition at 250, a
  // pause from 400 and a return at 520, pause is 120 and the mark moves to 370. That leaves 150
  // metres since the transition, as many as when the pause began.
  if (!notTrackingMetrics_) lastTransitionAt_ = resumedMetrics_ ? lastTransitionAt_ + pause : distance;
  return branches ? TransitionKind::Branching : TransitionKind::Straight;
}

// Gives each way out a copy of way_ and one sequence per different instigator. For A, B, A the
// first pass plays A on way 0, copies it to way 2 and tells the sequence that it serves both. The
// second plays B on way 1. The third finds branches[0] = 0 below 2 and skips, so A is not started
// twice.
void TrackOrchestrator::ForkInto(const std::vector<Ref<BaseExperienceInstigator>>& instigators) {
  waysShareSequence_ = false;
  waysAhead_.assign(instigators.size(), way_);
  for (std::size_t i = 0; i < instigators.size(); ++i) {
    std::vector<int> branches;  // the ways that this sequence serves
    for (std::size_t j = 0; j < instigators.size(); ++j) {
      if (instigators[j] == instigators[i]) branches.push_back(static_cast<int>(j));
    }
    if (branches[0] < static_cast<int>(i)) continue;
    Play(waysAhead_[i], instigators[i], instigators[i] != way_.Instigator);
    for (const int branch : branches) waysAhead_[branch] = waysAhead_[i];
    if (branches.size() > 1) waysAhead_[i].Sequence->SetUpTemporaryBranches(branches);
  }
}

// Gives a way out of a fork a new sequence when its own has ended, so that ChooseExperience need
// not place the ending there. Only the first instigator is used, because no second fork is planned
// while one is still ahead.
bool TrackOrchestrator::PlanSubTransition(Way& way, Place& place) {
  if (!way.Instigator->CheckCanBeInterruptedBy(SequenceInterruption::Transition)) return false;
  const SelectedTransition selected = Transitions()->SelectTransition(context_, way.Instigator, false);
  if (selected.Instigators.empty()) return false;
  place.SignPostTags = selected.SignPostTags;
  place.Features = selected.TransitionFeatures;
  Play(way, selected.Instigators[0], selected.Instigators[0] != way.Instigator);
  return true;
}

// ---- forks and bends between transitions ----

const JunctionSettings& TrackOrchestrator::NonChoiceSettings() const {
  // The most specific settings win: those of the last experience, then of the sequence, then of
  // the road. PlansNonChoiceJunctions compares the address of the result, so this must refer to
  // the stored settings and not to a copy.
  if (way_.LastExperience && way_.LastExperience->Settings().Junctions.OverrideNonChoiceJunction) {
    return way_.LastExperience->Settings().Junctions;
  }
  return way_.Sequence->Junctions().OverrideNonChoiceJunction ? way_.Sequence->Junctions() : configuration_->Junctions;
}

bool TrackOrchestrator::PlansNonChoiceJunctions() const {
  // An override by the experience or the sequence turns these junctions on even where the road's
  // own switch is off.
  return configuration_->GenerateNonChoiceJunction || &NonChoiceSettings() != &configuration_->Junctions;
}

float TrackOrchestrator::DrawFrequencyVariation() {
  const float variation = NonChoiceSettings().NonChoiceJunctionFrequencyVariation;
  // The result is kept in nonChoiceFrequencyVariation_ until the next junction, so the variation
  // does not change from stretch to stretch.
  return random_.ValueInRange(-variation, variation + 1);
}

// Conditions read the context, so this moves it ahead to ask whether a transition would come before the runner has
// passed the junction.
bool TrackOrchestrator::LeavesRoomForTransition() {
  if (!Transitions()) return true;
  // With 100 metres always planned, the planner is asked about a point 184 metres further on: 450
  // from the end of the starting area becomes 634.
  const float ahead = minimumDistanceAheadToEnsure_ + TransitionLookAhead;
  const float fromStart = context_.DistanceFromStart, fromStartingArea = context_.DistanceFromStartingAreaEnd;
  context_.DistanceFromStart += ahead;
  context_.DistanceFromStartingAreaEnd += ahead;
  const bool free = Transitions()->CanPlaceNonChoiceBeforeNextTransition(context_, way_.Instigator);
  context_.DistanceFromStart = fromStart;
  context_.DistanceFromStartingAreaEnd = fromStartingArea;
  return free;
}

// Places a bend, or a fork whose ways go on with the current sequence. True means that
// place.Experience is set and nothing more is to be chosen. The draws come after the last refusal,
// so a refused junction uses up no random numbers here.
bool TrackOrchestrator::PlanNonChoiceJunction(Place& place) {
  const JunctionSettings& settings = NonChoiceSettings();
  const float distance = context_.DistanceFromStartingAreaEnd;
  if (!way_.LastExperience || way_.LastWasStraightTurn || !way_.Ahead.empty()) return false;
  if (!PlansNonChoiceJunctions()) return false;
  if (Approximately(distance, lastTransitionAt_)) return false;
  // lastJunctionAt_ is also moved by branching transitions. At a frequency of 150 and a variation
  // of -12, a junction needs 138 metres since the last of either kind.
  if (distance - lastJunctionAt_ < settings.NonChoiceJunctionFrequency + nonChoiceFrequencyVariation_) {
    return false;
  }
  if (!way_.Instigator->CheckCanBeInterruptedBy(SequenceInterruption::NonChoiceJunction)) return false;
  if (!LeavesRoomForTransition()) return false;

  lastJunctionAt_ = distance;
  nonChoiceFrequencyVariation_ = DrawFrequencyVariation();
  JunctionContract junction = nullptr;
  int ways = 0;
  switch (settings.WeightedJunctionTypes.GetTransitionType(random_)) {
    case JunctionType::PerpendicularTurn:
      junction = random_.ValueFrom0To(2) == 1 ? &JunctionSettings::PerpendicularTurnRightBlueprintContract
                                              : &JunctionSettings::PerpendicularTurnLeftBlueprintContract;
      break;
    case JunctionType::ThreeWay:
      junction = &JunctionSettings::ThreeWayJunctionBlueprintContract;
      ways = 3;
      break;
    case JunctionType::TwoWay: {
      const SubJunctionType type = settings.WeightedJunctionTypes.GetSubTransitionType(random_);
      // The side is drawn for the L shape only. Drawing it for the other shapes too would shift
      // the random numbers that follow.
      junction = TwoWayJunction(type, type == SubJunctionType::LShaped && random_.ValueFrom0To(2) == 0);
      ways = 2;
      break;
    }
    default: throw OutOfRange("There is no such kind of junction", "WeightedJunctionTypes");
  }
  place.Experience = MakeJunction(junction, false);
  place.Previous = way_.LastExperience;
  TakeJunction(way_, place.Experience);
  // Copied after TakeJunction, so each way has the junction as its last experience. A
  // perpendicular turn has 0 ways: the list stays empty and way_ goes on round the bend.
  waysAhead_.assign(ways, way_);
  waysShareSequence_ = true;
  return true;
}

// ---- junctions ----

Ref<TrackSegmentBlueprintContract> TrackOrchestrator::FindContract(
    const IExperience* experience, std::initializer_list<const IExperienceSequence*> sequences,
    bool JunctionSettings::*overrides, JunctionContract contract) const {
  // Searches from the most specific source to the road. A source counts only if its flag is set
  // and its contract is not null, so an experience with the flag but no contract gives way to the
  // sequence. The road's contract ends the search and may be null.
  std::vector<const JunctionSettings*> sources;
  if (experience) sources.push_back(&experience->Settings().Junctions);
  for (const IExperienceSequence* sequence : sequences) sources.push_back(&sequence->Junctions());
  for (const JunctionSettings* source : sources) {
    if (source->*overrides && source->*contract) return source->*contract;
  }
  return configuration_->Junctions.*contract;
}

// Junctions that follow the road's own contracts have other names than those of an experience or a sequence.
struct JunctionNames {
  Ref<TrackSegmentBlueprintContract> JunctionSettings::*Contract;
  const char *OfRoad, *OfTransition, *BetweenTransitions;
};
static const JunctionNames& NamesOfJunction(Ref<TrackSegmentBlueprintContract> JunctionSettings::*contract) {
  using S = JunctionSettings;
  static constexpr JunctionNames names[] = {
      {&S::ThreeWayJunctionBlueprintContract, "GeneratedThreeWayJunction", "GeneratedThreeWayJunction",
       "GeneratedThreeWayJunction"},
      {&S::TwoWayJunctionBlueprintContract, "GeneratedTwoTWayJunction", "GeneratedTwoWayTJunction",
       "GeneratedTwoWayJunction"},
      {&S::TwoWayJunctionLShapeLeftBlueprintContract, "GeneratedTwoWayLJunctionLeft", "GeneratedLeftTwoWayLJunction",
       "GeneratedTwoWayLJunction"},
      {&S::TwoWayJunctionLShapeRightBlueprintContract, "GeneratedTwoWayLJunctionRight", "GeneratedRightTwoWayLJunction",
       "GeneratedTwoWayLJunction"},
      {&S::TwoWay90JunctionBlueprintContract, "GeneratedTwoWay90JunctionRight", "GeneratedTwoWay90Junction",
       "GeneratedTwoWayJunction"},
      {&S::PerpendicularTurnLeftBlueprintContract, "Generated90TurnLeft", "", "Generated90Turn"},
      {&S::PerpendicularTurnRightBlueprintContract, "Generated90TurnRight", "", "Generated90Turn"}};
  // The result is read without a check, so a contract handed to MakeJunction needs a row in the
  // table. Those for theme transitions and lane counts have none.
  return *std::ranges::find(names, contract, &JunctionNames::Contract);
}

std::shared_ptr<IExperience> TrackOrchestrator::MakeJunction(JunctionContract contract, bool isTransition) const {
  // Null if the way has no stretch yet; then only the sequence and the road are searched and the
  // junction gets no theme from here.
  const IExperience* const last = way_.LastExperience.get();
  const auto found = FindContract(last, {way_.Sequence.get()}, &JunctionSettings::OverrideJunctionContracts, contract);
  const JunctionNames& names = NamesOfJunction(contract);
  const char* name = isTransition ? names.OfTransition : names.BetweenTransitions;
  // Compares contracts, not sources: a sequence that names the same contract as the road also gets
  // the road's name.
  if (found == configuration_->Junctions.*contract) name = names.OfRoad;
  ExperienceSettings settings;
  if (last) {
    settings.Theme = last->SegmentTheme();
    settings.SegmentThemeAddressable = last->SegmentThemeAddressable();
  }
  return std::make_shared<RuntimeContractExperience>(name, std::move(settings), found);
}

TrackOrchestrator::JunctionContract TrackOrchestrator::TwoWayJunction(SubJunctionType type, bool turnsLeft) {
  switch (type) {
    case SubJunctionType::PerpendicularTShaped: return &JunctionSettings::TwoWay90JunctionBlueprintContract;
    case SubJunctionType::LShaped:
      return turnsLeft ? &JunctionSettings::TwoWayJunctionLShapeLeftBlueprintContract
                       : &JunctionSettings::TwoWayJunctionLShapeRightBlueprintContract;
    default: return &JunctionSettings::TwoWayJunctionBlueprintContract;
  }
}

// Makes the pair that leads from one theme to the other, the first in the theme of previous and
// the second in that of next. It reads the road's own contracts directly, so overrides have no
// effect here, unlike in BuildThemeTransition.
void TrackOrchestrator::CreateThemeTransitionExperiences(const IExperience& previous, const IExperience& next,
                                                         std::shared_ptr<IExperience>& transitionOut,
                                                         std::shared_ptr<IExperience>& transitionIn) const {
  const auto make = [](const char* name, const IExperience& land, const Ref<TrackSegmentBlueprintContract>& contract) {
    ExperienceSettings settings;
    settings.Theme = land.SegmentTheme();
    settings.SegmentThemeAddressable = land.SegmentThemeAddressable();
    return std::make_shared<RuntimeContractExperience>(name, std::move(settings), contract);
  };
  const JunctionSettings& own = configuration_->Junctions;
  transitionOut = make("GeneratedThemeTransitionOut", previous, own.TransitionOutBlueprintContract);
  transitionIn = make("GeneratedThemeTransitionIn", next, own.TransitionInBlueprintContract);
}

}  // namespace Ostrel::Nembra::RunnerMode
