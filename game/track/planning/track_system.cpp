/*
 * Grows the planned road and follows the runner along it. The layout planner adds nodes where the
 * build trigger found a need, and they enter two lists: one for the current round, from which
 * pickups are planned, and one that keeps nodes until their themes are settled, which may take
 * several calls. A round therefore goes from the trigger to PlanTrackPreTheme and then to
 * PlanTrackPostTheme, with time for loading themes in between. As the runner moves on, the node
 * below them is compared with what was last remembered, events are raised for the differences, and
 * the layout is trimmed.
 */
#include "game/track/planning/track_system.h"

#include "engine/log/log.h"
#include "framework/objects/service_locator.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment_blueprint_locator.h"
#include "game/track/experiences/experience_sequence.h"
#include "game/track/planning/build_track_trigger.h"
#include "game/track/planning/layout/player_track_layout_node_finder.h"
#include "game/track/planning/layout/track_layout_planner.h"
#include "game/track/planning/pacer.h"
#include "game/track/planning/track_orchestrator.h"
#include "game/track/themes/segment_theme.h"

namespace Ostrel::Nembra::RunnerMode {

using NodePointer = std::shared_ptr<TrackLayoutNode>;

// The parts are built in the order of their use: `layout` is moved into layout_ first, so the
// finder and the later parts must take the member, as the parameter is empty by then. The picker
// and the orchestrator draw from the generator of the track, which pickups and looks leave
// untouched.
TrackSystem::TrackSystem(IRandomNumberGenerator& randomNumberGenerator,
                         IRandomNumberGenerator& trackRandomNumberGenerator, IRunStatsProvider& runStatsProvider,
                         ITrackSystemGameStateProvider& gameStateProvider, Ref<TrackSystemConfiguration> configuration,
                         std::shared_ptr<TrackLayout> layout)
    : random_(randomNumberGenerator),
      trackRandom_(trackRandomNumberGenerator),
      configuration_(configuration),
      layout_(std::move(layout)),
      pacer_(std::make_unique<RunnerMode::Pacer>(PacerConfig{}, runStatsProvider)),
      stressEvaluator_(std::make_unique<RunnerMode::StressEvaluator>()),
      picker_(std::make_unique<TrackSegmentBlueprintPicker>(trackRandomNumberGenerator)),
      locator_(std::make_unique<TrackSegmentBlueprintLocator>(*picker_, configuration->DefaultTemplate)),
      playerInfo_(std::make_unique<PlayerTrackLayoutNodeFinder>(gameStateProvider, layout_)) {
  const float ensure = configuration->MinimumDistanceAheadToEnsure;
  stressEvaluator_->AddStressSource(std::make_unique<PacerStressSource>(*pacer_));
  picker_->SetBlueprintsToSelectFrom(configuration->BlueprintTemplates);
  orchestrator_ =
      std::make_unique<TrackOrchestrator>(configuration->OrchestratorConfig, trackRandomNumberGenerator, ensure);
  orchestrator_->OnExperienceSelected.Add([this](IExperience& experience) { OnExperienceSelected(experience); });
  orchestrator_->OnTransitionWithFeature.Add(
      [this](const std::vector<Ref<Tag>>& features) { OnTransitionWithFeatures(features); });
  layoutPlanner_ = std::make_unique<TrackLayoutPlanner>(configuration->LayoutPlannerConfig, layout_, *playerInfo_,
                                                        *orchestrator_, *locator_);
  // The distance to plan is raised to at least the distance to ensure: with 100 to ensure and 60
  // to plan, the trigger gets 100 for both.
  buildTrigger_ = std::make_unique<BuildTrackTrigger>(gameStateProvider, layout_,
                                                      configuration->MinimumNumberOfSegmentAheadToEnsure, ensure,
                                                      std::max(configuration->MinimumDistanceAheadToPlan, ensure));
  ServiceLocator& services = Services();
  // A system of an earlier run may still be registered. It is replaced here, at the end of the
  // constructor, when the members of the new one are ready for use.
  if (services.Contains<TrackSystem>()) services.Unregister<TrackSystem>();
  services.Register(this);
}

TrackSystem::~TrackSystem() { DoFinalCleanup(); }

// May run twice, once by an explicit call and again from the destructor: resetting an empty
// pointer does nothing, and the stress evaluator is kept. The planner goes before the
// orchestrator, because it was built with a reference to it.
void TrackSystem::DoFinalCleanup() {
  stressEvaluator_->Reset();
  layoutPlanner_.reset();
  orchestrator_.reset();
  // A newer system may have taken the place in the locator; its registration must stay.
  if (ServiceLocator::Find<TrackSystem>() == this) Services().Unregister<TrackSystem>();
}

void TrackSystem::PlanTrackPreTheme() {
  // Replaces the list of the previous round, so PlanTrackPostTheme must run before the next plan,
  // or the nodes of this round get no pickups.
  nodesCreatedThisIteration_ = layoutPlanner_->Plan(buildTrigger_->NodesToBuildFrom());
  nodesNeedingTheme_.insert(nodesNeedingTheme_.end(), nodesCreatedThisIteration_.begin(),
                            nodesCreatedThisIteration_.end());
}

void TrackSystem::PlanTrackPostTheme() {
  // Pickups and looks are both handed random_, so swapping the two steps would change what a given
  // seed yields.
  for (const NodePointer& node : nodesCreatedThisIteration_) PlanPickups(*node);
  StyleSegments();
}

void TrackSystem::PlanTrack() {
  PlanTrackPreTheme();
  PlanTrackPostTheme();
}

void TrackSystem::PlanPickups(TrackLayoutNode& node) {
  if (node.SegmentBlueprint) node.SegmentBlueprint->CreatePowers(*node.BlueprintContract, random_);
}

// A null theme ends the wait of an ordinary node, but a node with an override theme waits until
// that theme is really loaded.
static bool WaitsForTheme(const TrackLayoutNode& node) {
  return !node.ThemeWasLoadedOrNull() || (node.OverrideTheme && !node.ThemeWasLoaded());
}

void TrackSystem::StyleSegments() {
  // A node leaves the list when Style returns true, which means settled and not necessarily
  // styled. The others are tried again at the next call.
  std::erase_if(nodesNeedingTheme_, [this](const NodePointer& node) { return Style(*node); });
}

bool TrackSystem::Style(TrackLayoutNode& node) {
  if (WaitsForTheme(node)) return false;
  if (!node.SegmentBlueprint) return true;  // the runner took another way
  if (!node.ThemeWasLoaded()) {
    const NodePointer parent = node.Parent();
    // The parent may still provide the theme, so the node stays in the list until the parent's own
    // wait is over.
    if (parent && WaitsForTheme(*parent)) return false;
    // With no loaded theme to borrow, the node is dropped from the list and keeps its look.
    if (!parent || !parent->ThemeWasLoaded()) return true;
    node.OverrideTheme = parent->Theme();  // its own theme failed to load
  }
  try {
    node.SegmentBlueprint->ApplyTheme(node.Theme(), random_);
  } catch (const std::exception&) {
    // A theme that fails to apply is logged and the node counts as settled, so the nodes after it
    // still get their looks and the failure isn't repeated at each call.
    LogException(std::current_exception(), "Theme of " + node.SegmentBlueprint->Template->Name());
  }
  return true;
}

bool TrackSystem::StyleSegmentsIsReady() const {
  return std::ranges::none_of(nodesNeedingTheme_, [](const NodePointer& node) { return WaitsForTheme(*node); });
}

// Raises the events before the cleanup, because a change of theme is found by looking at the
// parent, a node behind the runner.
void TrackSystem::CleanUpLayoutUpToPlayer() {
  const NodePointer node = playerInfo_->FindCurrentTrackLayoutNode();
  if (!node) return;
  const SegmentExperience& segmentExperience = node->SegmentBlueprint->Template->Experience();
  // Compares addresses, so two stretches in a row from the same template raise no event.
  if (&segmentExperience != currentSegmentExperience_) {
    currentSegmentExperience_ = &segmentExperience;
    OnSegmentTagsChanged(segmentExperience);
  }
  const NodePointer parent = node->Parent();
  if (parent && parent->Theme() != node->Theme()) OnThemeTransitioned(node->Theme());
  // Branch nodes and nodes without an experience leave the current one as it is. A copy that
  // differs just in its theme counts as the same, so a change of theme within an experience raises
  // OnThemeTransitioned alone.
  if (!node->IsATrackBranch() && node->Experience &&
      !AreSameExperience(node->Experience.get(), currentExperience_.get())) {
    currentExperience_ = node->Experience;
    OnExperienceTransitioned(*currentExperience_);
  }
  layoutPlanner_->CleanUpLayout(node);
}

bool TrackSystem::HasReachedEndOfRun() const {
  if (!orchestrator_->Configuration().RunHasEnding()) return false;
  const NodePointer node = GetCurrentTrackNode();
  return node && node->EndingRunNode;
}

void TrackSystem::CleanUpLayoutOnRunEnd() { layoutPlanner_->CleanUpLayoutNodesThemes(); }

// Plans the pickups at once, since PlanTrackPostTheme may have run already for this round. Styling
// is left to the caller, which calls StyleSegments after its last node.
void TrackSystem::AddNode(const NodePointer& node) {
  nodesCreatedThisIteration_.push_back(node);
  nodesNeedingTheme_.push_back(node);
  PlanPickups(*node);
}

bool TrackSystem::TryRepeatNodeInLayout(const NodePointer& nodeToRepeat) {
  const NodePointer clone = layoutPlanner_->CloneAndInsertInLayout(nodeToRepeat);
  if (clone) AddNode(clone);
  StyleSegments();
  return clone != nullptr;
}

bool TrackSystem::TryInsertingMultiLaneAdapter(const NodePointer& fromNode) {
  bool inserted = false;
  // Goes by index and reads Next() anew each time, because inserting an adapter changes the links
  // of the layout.
  for (int i = 0; i < static_cast<int>(fromNode->Next().size()); ++i) {
    const NodePointer adapter = layoutPlanner_->CreateAndInsertMultiLaneAdapterInLayout(*fromNode, i);
    if (!adapter) continue;
    AddNode(adapter);
    inserted = true;
  }
  if (inserted) StyleSegments();
  return inserted;
}

// Reaches the orchestrator alone: the picker's templates, the trigger's distances and
// configuration_ stay as they were. HasReachedEndOfRun follows the new configuration, as it asks
// the orchestrator.
void TrackSystem::ChangeTrackOrchestratorConfiguration(Ref<TrackOrchestratorConfiguration> configuration) {
  orchestrator_->SetConfiguration(configuration);
}

NodePointer TrackSystem::GetCurrentTrackNode() const { return playerInfo_->FindCurrentTrackLayoutNode(); }

const BaseExperienceSequenceNode* TrackSystem::GetCurrentExperienceNode() const {
  return orchestrator_->ExperienceSequence()->ReadOnlyCurrentNode();
}

}  // namespace Ostrel::Nembra::RunnerMode
