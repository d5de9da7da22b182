#pragma once
#include <memory>

#include "engine/data/event.h"
#include "engine/errors/errors.h"
#include "framework/random/random_number_generator.h"
#include "game/track/planning/layout/track_layout.h"
#include "game/track/planning/track_system_configuration.h"
#include "game/track/planning/track_system_game_state_provider.h"

namespace Ostrel::Nembra::RunnerMode {

class BaseExperienceSequenceNode;
class Pacer;
class PlayerTrackLayoutNodeFinder;
class StressEvaluator;
class TrackLayoutPlanner;
class TrackOrchestrator;
class TrackSegmentBlueprintLocator;
class TrackSegmentBlueprintPicker;

// Decides when the plan of the road must grow.
class IBuildTrackTrigger {
 public:
  virtual ~IBuildTrackTrigger() = default;

  struct NodeToBuildFromInfo {
    std::shared_ptr<TrackLayoutNode> NodeToBuildFrom;
    int BranchIndex = 0;  // index among the leaves of the plan
  };
  virtual bool TrackShouldBeBuilt() = 0;
  // Found by the last call of TrackShouldBeBuilt.
  virtual const std::vector<NodeToBuildFromInfo>& NodesToBuildFrom() const = 0;
  virtual void ResetState() = 0;  // call after planning
};

// Thrown if no node could be added to the plan.
struct ConstraintsNotMetException : Error {
  using Error::Error;
};

// Plans the road of a run and reports what the runner enters. A service of the run, which updates it each frame. Both
// generators get the same seed, so that equal seeds give equal roads.
class TrackSystem {
 public:
  TrackSystem(IRandomNumberGenerator& randomNumberGenerator, IRandomNumberGenerator& trackRandomNumberGenerator,
              IRunStatsProvider& runStatsProvider, ITrackSystemGameStateProvider& gameStateProvider,
              Ref<TrackSystemConfiguration> configuration, std::shared_ptr<TrackLayout> layout);
  ~TrackSystem();

  void PlanTrackPreTheme();  // plans the nodes
  void PlanTrackPostTheme();  // plans the gifts and looks of these nodes; call it after their themes were loaded
  void PlanTrack();  // both steps
  void StyleSegments();  // styles the nodes whose themes have been loaded since
  bool StyleSegmentsIsReady() const;  // whether no node waits for its theme
  bool AllThemesLoaded() const { return nodesNeedingTheme_.empty(); }
  IBuildTrackTrigger& BuildTrigger() const { return *buildTrigger_; }

  void CleanUpLayoutUpToPlayer();  // raises the events below and removes the nodes behind the runner
  bool HasReachedEndOfRun() const;
  void CleanUpLayoutOnRunEnd();
  void DoFinalCleanup();  // after this call only the destructor may follow

  // Repeats a stretch near the runner while a theme loads. Returns false if that is impossible.
  bool TryRepeatNodeInLayout(const std::shared_ptr<TrackLayoutNode>& nodeToRepeat);
  // Adds a stretch between the node and each next one that has another number of lanes. Returns whether it added any.
  bool TryInsertingMultiLaneAdapter(const std::shared_ptr<TrackLayoutNode>& fromNode);
  void ChangeTrackOrchestratorConfiguration(Ref<TrackOrchestratorConfiguration> configuration);

  std::shared_ptr<TrackLayoutNode> GetCurrentTrackNode() const;  // the node below the runner, or null
  // The last experience that the runner entered, or null.
  const IExperience* CurrentExperience() const { return currentExperience_.get(); }
  // The experience that the sequence has reached where the plan ends, or null.
  const BaseExperienceSequenceNode* GetCurrentExperienceNode() const;
  std::shared_ptr<TrackLayoutNode> GetRootLayoutNode() const { return layout_->Root(); }
  IRandomNumberGenerator& RandomNumberGenerator() const { return random_; }  // for gifts and looks
  IRandomNumberGenerator& TrackGenerationRandomGenerator() const { return trackRandom_; }  // for the plan itself
  TrackLayoutPlanner& LayoutPlanner() const { return *layoutPlanner_; }
  RunnerMode::Pacer& Pacer() const { return *pacer_; }
  RunnerMode::StressEvaluator& StressEvaluator() const { return *stressEvaluator_; }

  Event<Ref<SegmentTheme>> OnThemeTransitioned;
  Event<IExperience&> OnExperienceTransitioned;  // raised when the runner has entered another experience
  Event<IExperience&> OnExperienceSelected;  // raised when another experience was planned
  Event<const std::vector<Ref<Tag>>&> OnTransitionWithFeatures;  // raised when a transition with features was planned
  Event<const SegmentExperience&> OnSegmentTagsChanged;

 private:
  void AddNode(const std::shared_ptr<TrackLayoutNode>& node);  // call for nodes that were added outside of Plan
  void PlanPickups(TrackLayoutNode& node);
  bool Style(TrackLayoutNode& node);  // false while the node's theme is loading

  IRandomNumberGenerator &random_, &trackRandom_;
  Ref<TrackSystemConfiguration> configuration_;
  std::shared_ptr<TrackLayout> layout_;
  std::unique_ptr<RunnerMode::Pacer> pacer_;
  std::unique_ptr<RunnerMode::StressEvaluator> stressEvaluator_;
  std::unique_ptr<TrackSegmentBlueprintPicker> picker_;
  std::unique_ptr<TrackSegmentBlueprintLocator> locator_;
  std::unique_ptr<PlayerTrackLayoutNodeFinder> playerInfo_;
  std::unique_ptr<TrackOrchestrator> orchestrator_;
  std::unique_ptr<TrackLayoutPlanner> layoutPlanner_;
  std::unique_ptr<IBuildTrackTrigger> buildTrigger_;

  const SegmentExperience* currentSegmentExperience_ = nullptr;  // properties of the stretch below the runner
  std::shared_ptr<IExperience> currentExperience_;
  TrackLayout::Nodes nodesCreatedThisIteration_, nodesNeedingTheme_;
};

}  // namespace Ostrel::Nembra::RunnerMode
