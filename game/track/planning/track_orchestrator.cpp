/*
 * Plans the road one stretch at a time. A call of OrchestrateTrack updates the shared context_,
 * lets ChooseExperience pick what comes next and lets BuildNodes turn it into layout nodes. The
 * runner's present way is way_; after a fork, waysAhead_ holds one copy per way out until
 * PlayerSteppedOnBranch makes one of them the present way. Planning needs a sequence to play, so
 * the constructor calls SetConfiguration first. The context and the transition planner are shared
 * through the service locator, where a new road takes the place of the old one.
 */
#include "game/track/planning/track_orchestrator.h"

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/objects/service_locator.h"
#include "framework/pools/collection_pools.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment_blueprint_contract.h"
#include "game/track/experiences/base_experience.h"
#include "game/track/planning/layout/track_layout_node_builder.h"
#include "game/track/planning/transitions/base_transition_planner.h"
#include "game/track/themes/nembra_default_assets.h"
#include "game/track/themes/segment_theme.h"

namespace Ostrel::Nembra::RunnerMode {

#ifdef POWER_PLACEMENT_LOGGING_VERBOSE
static constexpr bool LogsPowerPlacement = true;
#else
static constexpr bool LogsPowerPlacement = false;  // compile with POWER_PLACEMENT_LOGGING_VERBOSE to log each power
#endif

// Objects with a common source count as the same, whatever theme they have been given. Without a
// source only the very same object matches.
bool AreSameExperience(const IExperience* a, const IExperience* b) {
  return a == b || (a && b && a->Source() && a->Source() == b->Source());
}

// A theme or address that is missing on either side counts as no difference: "ice" and "sand"
// differ, "ice" and an empty address do not.
static bool HaveDifferentTheme(const IExperience& a, const IExperience& b) {
  const std::string &here = a.SegmentThemeAddressable(), &there = b.SegmentThemeAddressable();
  return (a.SegmentTheme() && b.SegmentTheme() && a.SegmentTheme() != b.SegmentTheme()) ||
         (!here.empty() && !there.empty() && here != there);
}

bool TrackOrchestrator::IsNodeStraightTurnSegment(const TrackLayoutNode& node) {
  return !node.IsATrackBranch() && !Approximately(node.SegmentBlueprint->Template->TrackLanes().EndingNodeForward.x, 0);
}

TrackOrchestrator::TrackOrchestrator(Ref<TrackOrchestratorConfiguration> configuration, IRandomNumberGenerator& random,
                                     float minimumDistanceAheadToEnsure)
    : random_(random), minimumDistanceAheadToEnsure_(minimumDistanceAheadToEnsure) {
  SetConfiguration(configuration);
  ServiceLocator& services = Services();
  // Taking the place of an earlier road's context is what makes that road's destructor leave the
  // services alone.
  if (services.Contains<TrackContext>()) services.Unregister<TrackContext>();
  services.Register(&context_);
}

TrackOrchestrator::~TrackOrchestrator() {
  // The handler captures this object, so it is removed in either case, also when another road owns
  // the services.
  if (playerInfo_) playerInfo_->OnBranchChosen.Remove(branchChosen_);
  // If another road has begun, it uses these services now.
  if (ServiceLocator::Find<TrackContext>() != &context_) return;
  ServiceLocator& services = Services();
  services.Unregister<TrackContext>();
  auto* const transitions = ServiceLocator::Find<BaseTransitionPlanner>();
  if (!transitions) return;
  transitions->Teardown();
  services.Unregister<BaseTransitionPlanner>();
}

void TrackOrchestrator::SetConfiguration(Ref<TrackOrchestratorConfiguration> configuration) {
  configuration_ = configuration;
  const auto* const assetsOfAllRoads = ServiceLocator::Find<NembraDefaultAssets>();
  defaultDifficulty_ = DefaultDifficultySequence(configuration->DefaultDifficulty || !assetsOfAllRoads
                                                     ? configuration->DefaultDifficulty
                                                     : assetsOfAllRoads->DifficultyTag());
  // GenerationLength counts from the start of the road, also if the configuration changes on the way.
  context_.DistanceFromStart = context_.DistanceToLastPowerPickupSegment = 0;
  // The starting area's length is negative until it has been measured, which counts as 0 here.
  // Once it is known to be 80 metres, the new road begins at -80.
  context_.DistanceFromStartingAreaEnd = -std::max(startingAreaTotalLength_, 0.0f);
  context_.BranchIndex = 0;
  // Generate reads the context, so the distances must be reset before this call.
  Play(way_, configuration->Instigator(), true);
  RecordUsage(way_.Instigator, true);
  // Lets Take give a theme-generic first stretch the new road's theme, if it has one, and not that
  // of the stretch before it.
  way_.BeginsRoad = true;
  way_.Ahead.clear();
  // All ways out of a fork ahead lead onto the new road.
  for (Way& way : waysAhead_) {
    way.Instigator = way_.Instigator;
    way.Generator = way_.Generator;
    way.Sequence = way_.Sequence;
    way.BeginsRoad = true;
    way.Ahead.clear();
  }
  // The ways now have one sequence in common, so a stretch chosen for one must be stored for the
  // others.
  waysShareSequence_ = !waysAhead_.empty();
  nonChoiceFrequencyVariation_ = DrawFrequencyVariation();

  ServiceLocator& services = Services();
  // The old planner is taken out in any case, so a road that plans no transitions leaves none
  // registered.
  if (services.Contains<BaseTransitionPlanner>()) services.Unregister<BaseTransitionPlanner>();
  if (BaseTransitionPlanner* const transitions = Transitions()) {
    transitions->Initialize(random_);
    services.Register(transitions);
  }
}

void TrackOrchestrator::SetPlayerTrackLayoutInfoProvider(IPlayerTrackLayoutInfoProvider& provider) {
  if (playerInfo_) playerInfo_->OnBranchChosen.Remove(branchChosen_);
  // Only the address is kept. The provider must outlive this object or be replaced first, because
  // the destructor and the next call still unsubscribe from it.
  playerInfo_ = &provider;
  branchChosen_ = provider.OnBranchChosen.Add([this](int index) { PlayerSteppedOnBranch(index); });
}

BaseTransitionPlanner* TrackOrchestrator::Transitions() const {
  return configuration_->PlanTransition ? configuration_->TransitionPlanner.Get() : nullptr;
}

const IDifficultySequence& TrackOrchestrator::DifficultySequence() const {
  const IDifficultySequence* const own = configuration_->DifficultySequence.Get();
  return own ? *own : defaultDifficulty_;
}

Ref<Tag> TrackOrchestrator::GetDifficulty() const {
  if (DistanceIsInStartingArea(context_.DistanceFromStart)) return nullptr;
  const float distance = ConvertToDistanceFromEndOfStartingArea(context_.DistanceFromStart);
  try {
    return DifficultySequence().SelectDifficulty(distance);
  } catch (const InvalidOperation&) {
    LogException(std::current_exception(), configuration_->Name() + ", DifficultySequence");
    return defaultDifficulty_.SelectDifficulty(distance);
  }
}

float TrackOrchestrator::GetDifficultyPercent() const {
  if (DistanceIsInStartingArea(context_.DistanceFromStart)) return 0;
  return DifficultySequence().GetRelativeDifficulty(context_.DistanceFromStart);
}

void TrackOrchestrator::GetTransitionSignPostTags(std::vector<Ref<Tag>>& tags) const {
  way_.Sequence->SelectTransitionSignPostTags(context_.DistanceFromStart, tags, context_.BranchIndex);
}

PowersTableEntryHandle TrackOrchestrator::GetPowerForExperience(const IExperience& experience) {
  const auto& powers = experience.Powers().Count() > 0 ? experience.Powers() : configuration_->DefaultPowers;
  const auto* const drawn = powers.Get(random_);
  return drawn ? drawn->EntryHandle : PowersTableEntryHandle{};
}

bool TrackOrchestrator::CanSpawnPowerOnExperience(const IExperience& experience) {
  if (context_.DistanceToLastPowerPickupSegment < configuration_->DistanceBetweenPowerPickupSegments) return false;
  // An experience that forbids powers uses up no random number. With a chance of 0.25, a draw of
  // 0.2 gives a power and a draw of 0.25 does not.
  return experience.AllowPowers() && random_.ValueBetween0And1() < configuration_->ChanceToSpawnPowerPickup;
}

// Turns the chosen way ahead into the present one. An index out of range picks the nearest way: of
// three, 5 becomes 2 and -1 becomes 0. Without a fork ahead only the sequence is told, and it gets
// the index as it came.
void TrackOrchestrator::PlayerSteppedOnBranch(int index) {
  if (!waysAhead_.empty()) {
    way_ = waysAhead_[std::clamp(index, 0, static_cast<int>(waysAhead_.size()) - 1)];
    waysAhead_.clear();
    // Ways that share a sequence go on with the same instigator, which is not a new use.
    if (!waysShareSequence_) RecordUsage(way_.Instigator, true);
  }
  way_.Sequence->RunnerSteppedOnBranch(index);
}

void TrackOrchestrator::OrchestrateTrack(float distanceFromStart, int branchIndex, TrackLayout::Nodes& builtNodes,
                                         const std::shared_ptr<TrackLayoutNode>& from) {
  // The context is filled before it is read: WayBeingPlanned picks the way by BranchIndex, and
  // GetDifficulty needs the distance.
  context_.DistanceFromStart = distanceFromStart;
  context_.BranchIndex = branchIndex;
  context_.DistanceToLastPowerPickupSegment = distanceFromStart - WayBeingPlanned().LastPowerPickup;
  context_.Difficulty = GetDifficulty();

  // SequenceBefore is kept because a transition may change way_.Sequence, while the stretch out of
  // the old theme follows the old sequence's contracts.
  Place place{.From = from, .BuiltNodes = builtNodes, .SequenceBefore = way_.Sequence};
  // Tells a fork that this call plans from one that was already ahead. Behind the latter, nodes
  // without branches are normal and must not decide the fork.
  const bool forkWasAhead = !waysAhead_.empty();
  ChooseExperience(place);
  if (!AreSameExperience(place.Experience.get(), place.Previous.get())) {
    try {
      OnExperienceSelected(*place.Experience);
    } catch (const std::exception&) {
      LogException(std::current_exception(), "OnExperienceSelected");
    }
  }
  BuildNodes(place);
  if (!place.Features.empty()) OnTransitionWithFeature(place.Features);

  // Holds for one stretch only: Take has used it by now to bring back the theme from before the
  // pause.
  resumedMetrics_ = false;
  WayBeingPlanned().LastWasStraightTurn = IsNodeStraightTurnSegment(*builtNodes.back());
  // If no fork was found for the contract and another stretch lies there, the road continues with the first way only.
  if (!forkWasAhead && !waysAhead_.empty() && !builtNodes.back()->IsATrackBranch()) PlayerSteppedOnBranch(0);
}

// ---- next experience ----

TrackOrchestrator::Way& TrackOrchestrator::WayBeingPlanned() {
  // The result may point into waysAhead_, so it must be fetched again after a transition or a fork
  // has changed the list.
  if (waysAhead_.empty()) return way_;
  return waysAhead_[std::clamp(context_.BranchIndex, 0, static_cast<int>(waysAhead_.size()) - 1)];
}

void TrackOrchestrator::Play(Way& way, const Ref<BaseExperienceInstigator>& instigator, bool fromItsBeginning) {
  const EndOfSequenceBehaviour atEnd = configuration_->EndBehaviour;
  way.Instigator = instigator;
  way.Generator = dynamic_cast<BaseExperienceSequenceGenerator*>(instigator.Get());
  if (way.Generator) {
    way.Sequence = fromItsBeginning
                       ? way.Generator->Generate(random_, context_, atEnd, configuration_->GenerationLength)
                       : way.Generator->Sequence();
  } else if (auto* const sequence = dynamic_cast<BaseExperienceSequence*>(instigator.Get())) {
    way.Sequence = ShareAsset<IExperienceSequence>(sequence);
    if (!fromItsBeginning) return;
    sequence->EndBehaviour = atEnd;
    sequence->Initialize();
  } else {
    // A null instigator also ends up here, since both casts give null.
    throw InvalidArgument(configuration_->Name() + ": neither a sequence nor a generator of one", "instigator");
  }
}

// Notes where the instigator was last in use and, if asked, counts one more use. The first call
// for an instigator counts even when counts is false.
void TrackOrchestrator::RecordUsage(const Ref<BaseExperienceInstigator>& instigator, bool counts) {
  const auto [usage, isNew] = context_.UsedExperienceInstigatorData.try_emplace(instigator);
  usage->second.distanceSinceLastUse = context_.DistanceFromStart;
  if (isNew || counts) ++usage->second.NumberOfUse;
}

bool TrackOrchestrator::HasReachedEnd(const Way& way) {
  if (!configuration_->RunHasEnding() || !configuration_->EndingExperience) return false;
  // With a GenerationLength of 1000, a generated road still goes on at 1000 and ends at the first
  // stretch that begins beyond it, or earlier if its sequence says so.
  return (way.Generator && context_.DistanceFromStart > configuration_->GenerationLength) ||
         way.Sequence->HasReachedEnd(context_);
}

// The order is the priority: starting area, transition, end of the road, junction between
// transitions, next stretch of the sequence. The paths that return early have already filled
// place.Experience.
void TrackOrchestrator::ChooseExperience(Place& place) {
  if (configuration_->StartingExperience && DistanceIsInStartingArea(context_.DistanceFromStart)) {
    return Take(way_, place, ShareAsset<IExperience>(configuration_->StartingExperience.Get()));
  }
  // Fixed by the first stretch that is not in the starting area. If that one begins at 90, a
  // stretch at 250 lies 160 metres from the area's end.
  if (startingAreaTotalLength_ < 0) startingAreaTotalLength_ = context_.DistanceFromStart;
  context_.DistanceFromStartingAreaEnd = context_.DistanceFromStart - startingAreaTotalLength_;
  context_.DistanceToLastTransition = lastTransitionAt_;
  context_.DistanceToLastJunction = lastJunctionAt_;
  if (const auto* const run = ServiceLocator::Find<IRunStatsProvider>()) {
    context_.TimeOfLastTransition = static_cast<float>(run->TimeSinceStartOfRun().TotalSeconds());
  }
  // Asked before PlanTransition, which may create a fork itself.
  const bool waysDiffer = HasTransitionJunction();
  if (!waysDiffer) RecordUsage(way_.Instigator, false);

  const TransitionKind transition = PlanTransition(place);
  if (transition == TransitionKind::Branching) return;

  Way& way = WayBeingPlanned();
  if (way.Generator && way.Sequence->NeedToUpdateSequence()) way.Generator->UpdateSequence(random_, context_);
  if (transition == TransitionKind::None) {
    // The sub-transition is tried only for a way that has run out, and its success keeps that way
    // going.
    place.IsTheEnd = HasReachedEnd(way) && !(waysDiffer && PlanSubTransition(way, place));
    if (!place.IsTheEnd && waysAhead_.empty() && PlanNonChoiceJunction(place)) return;
  }
  Take(way, place,
       place.IsTheEnd ? ShareAsset<IExperience>(configuration_->EndingExperience.Get()) : SelectFromSequence(way));
  place.NeedsThemeTransition = place.Previous && HaveDifferentTheme(*place.Previous, *place.Experience);
}

// Stored stretches come first, in the order in which they were chosen. With three ways on one
// sequence, planning way 0 takes X from the sequence and stores it for 1 and 2; way 1 then gets X
// without asking the sequence.
std::shared_ptr<IExperience> TrackOrchestrator::SelectFromSequence(Way& way) {
  if (!way.Ahead.empty()) {
    const auto selected = way.Ahead.front();
    way.Ahead.pop_front();
    return selected;
  }
  const auto selected = way.Sequence->SelectExperience(context_);
  // All ways out of such a fork get the same experiences, whichever is planned first.
  if (waysShareSequence_) {
    for (Way& other : waysAhead_) {
      if (&other != &way) other.Ahead.push_back(selected);
    }
  }
  return selected;
}

// Makes the selected stretch the last one of the way and gives a theme-generic one its theme. The
// first case that fits decides: the theme from before a pause that has just ended, the road's own
// theme at its beginning, the previous object if the selection repeats, else a copy with the
// previous theme.
void TrackOrchestrator::Take(Way& way, Place& place, std::shared_ptr<IExperience> selected) const {
  place.Previous = way.LastExperience;
  place.Experience = selected;
  if (selected->IsThemeGeneric()) {
    if (resumedMetrics_) {
      place.Experience = selected->CreateCopyWithTheme(themeBeforeMetricPause_, nullptr);
    } else if (!place.Previous || (way.BeginsRoad && !configuration_->SegmentThemeAddressable.empty())) {
      place.Experience = selected->CreateCopyWithTheme(configuration_->SegmentThemeAddressable, nullptr);
    } else if (selected == way.LastSelected) {
      place.Experience = place.Previous;
    } else {
      place.Experience =
          selected->CreateCopyWithTheme(place.Previous->SegmentThemeAddressable(), place.Previous->SegmentTheme());
    }
  }
  way.BeginsRoad = false;
  way.LastExperience = place.Experience;
  way.LastSelected = std::move(selected);
}

void TrackOrchestrator::TakeJunction(Way& way, std::shared_ptr<IExperience> junction) {
  way.LastExperience = std::move(junction);
  // Otherwise a theme-generic stretch chosen again behind the junction would match LastSelected,
  // and Take would hand back the junction as that stretch.
  way.LastSelected = nullptr;
}

// ---- nodes ----

void TrackOrchestrator::BuildNodes(Place& place) {
  const IExperience& experience = *place.Experience;
  Way& way = WayBeingPlanned();
  const float start = context_.DistanceFromStart;
  const auto drawPower = [&] {
    // A power already placed in this stretch makes the result zero or negative, as in 400 - 410 =
    // -10, and a positive minimum distance then holds back the next one.
    context_.DistanceToLastPowerPickupSegment = start - way.LastPowerPickup;
    return CanSpawnPowerOnExperience(experience) ? GetPowerForExperience(experience) : PowersTableEntryHandle{};
  };
  // Drawn before the contracts, and both use random_, so swapping the two could give another road
  // for the same seed.
  PowersTableEntryHandle power = place.IsTheEnd ? PowersTableEntryHandle{} : drawPower();

  const auto contracts = ListPool<std::shared_ptr<ITrackSegmentBlueprintContract>>::Get();
  try {
    experience.SelectBlueprintContractByDifficulty(context_.Difficulty, random_, *contracts);
  } catch (const InvalidOperation&) {
    LogException(std::current_exception(), experience.Name());
    contracts->push_back(nullptr);  // null becomes any straight stretch, so that the run goes on
  }
  if (!configuration_->PlanTransition && !PlansNonChoiceJunctions()) GetTransitionSignPostTags(place.SignPostTags);
  // Nodes are appended in the order of these calls: the buffer must lie directly behind the fork,
  // and the way into the new theme before the first stretch in it.
  BuildJunctionBuffer(place);
  if (place.NeedsThemeTransition) BuildThemeTransition(place);

  for (std::size_t i = 0; i < contracts->size(); ++i) {
    if (i > 0) power = drawPower();
    const auto node =
        NodeBuilder->BuildNode((*contracts)[i], power, context_.Difficulty, place.Experience, place.IsTheEnd, *this);
    node->SegmentBlueprint->SignPostTags = place.SignPostTags;
    Append(place, node);
    const float end = start + place.Length;
    if (power.PowerID >= 0) {
      // place.Length already includes buffers and adapters. From a start of 400, with 15 metres of
      // these and a node of 30, end is 445 and the power lies at 415.
      way.LastPowerPickup = end - node->SegmentLength();
      if constexpr (LogsPowerPlacement) {
        Log(Format("[TrackOrchestrator] power {0} at {1} m", power.PowerID, way.LastPowerPickup));
      }
    }
    for (const Ref<Tag>& tag : node->SegmentBlueprint->Template->Experience().Tags()) {
      if (tag) context_.DistanceToUsedTags[tag] = end;
    }
  }
  if (experience.Source()) context_.DistanceToUsedExperiences[experience.Source()] = start + place.Length;
}

void TrackOrchestrator::Append(Place& place, std::shared_ptr<TrackLayoutNode> node) {
  // The first node joins onto From, later ones onto the node built before them. If there is
  // neither, nothing needs adapting.
  if (const auto& before = place.BuiltNodes.empty() ? place.From : place.BuiltNodes.back()) {
    // A junction's experience is made with default junction settings, so a fork follows those of
    // the experience before it.
    const IExperience* const experience = node->IsATrackBranch() ? place.Previous.get() : place.Experience.get();
    const auto contract = FindContract(experience, {WayBeingPlanned().Sequence.get(), way_.Sequence.get()},
                                       &JunctionSettings::OverrideLaneCountTransitionContract,
                                       &JunctionSettings::LaneCountTransitionContract);
    if (const auto adapter = NodeBuilder->CreateLaneCountAdapter(*before, context_.BranchIndex, *node, contract)) {
      adapter->Experience = place.Experience;
      AppendAsIs(place, adapter);
    }
  }
  AppendAsIs(place, std::move(node));
}

// Adds a node without a lane adapter and counts its length, from which BuildNodes works out the
// positions of powers and used tags.
void TrackOrchestrator::AppendAsIs(Place& place, std::shared_ptr<TrackLayoutNode> node) {
  node->SegmentBlueprint->TrackExperience = place.Experience;
  place.Length += node->SegmentLength();
  place.BuiltNodes.push_back(std::move(node));
}

// Builds the way out in the old theme by the old sequence's contracts, then the way in by the new
// ones. If a contract is missing, that half is left out with a log entry and the other is still
// tried.
void TrackOrchestrator::BuildThemeTransition(Place& place) {
  const auto build = [&](const IExperience& land, const std::shared_ptr<IExperienceSequence>& sequence,
                         JunctionContract contract) {
    const auto found =
        FindContract(&land, {sequence.get()}, &JunctionSettings::OverrideThemeTransitionContracts, contract);
    if (!found) return LogError(configuration_->Name() + " has no contract for the way from theme to theme");
    Append(place, NodeBuilder->BuildNode(ShareAsset<ITrackSegmentBlueprintContract>(found.Get()), {},
                                         context_.Difficulty, "Runtime Generated Theme Out Transition",
                                         land.SegmentThemeAddressable(), land.SegmentTheme(), true, place.IsTheEnd));
  };
  build(*place.Previous, place.SequenceBefore, &JunctionSettings::TransitionOutBlueprintContract);
  build(*place.Experience, WayBeingPlanned().Sequence, &JunctionSettings::TransitionInBlueprintContract);
}

void TrackOrchestrator::BuildJunctionBuffer(Place& place) {
  const JunctionBufferConfiguration& buffer = configuration_->JunctionBufferConfiguration;
  if (!buffer.UseBufferSegments || waysAhead_.empty() || !place.From || !place.From->IsATrackBranch()) return;
  if (std::ranges::count(buffer.DifficultiesToIgnore, context_.Difficulty) > 0) return;
  const int way = context_.BranchIndex;
  const TrackBlueprintTemplate& fork = *place.From->SegmentBlueprint->Template;
  // The middle way of three needs no buffer.
  if (way == 1 && fork.TrackLanes().ConnectionRulePerLaneIndexCount() > 2) return;
  if (!fork.IsCurvingInDirection(way == 0)) return;

  const int lanes = place.From->LaneCountAtEnd(way);
  // The lane criteria are added to a copy, so that the configuration's own contract does not
  // collect another set at each fork.
  const auto contract = buffer.BufferBlueprintContract->DeepCopy();
  // An exit with 3 lanes sets the four limits to 3, so the buffer fits the fork and is appended
  // without an adapter.
  contract->AddCriteriaToContract(std::make_shared<LanesCountBlueprintContractCriteria>(lanes, lanes, lanes, lanes));
  contract->SetName("Custom Junction Buffer Contract");
  AppendAsIs(place, NodeBuilder->CreateCustomNode(contract, place.From->SegmentThemeAddressableKey,
                                                  place.From->OverrideTheme));
}

}  // namespace Ostrel::Nembra::RunnerMode
