#pragma once
#include <memory>

#include "engine/data/event.h"
#include "engine/errors/errors.h"
#include "framework/random/random_number_generator.h"
#include "game/track/planning/layout/track_layout.h"
#include "game/track/planning/track_system_configuration.h"
#include "game/track/planning/track_system_game_state_provider.h"

namespace Ostrel::Nembra::RunnerMode {

class Pacer;
class PlayerTrackLayoutNodeFinder;
class StressEvaluator;
class TrackLayoutPlanner;
class TrackOrchestrator;
class TrackSegmentBlueprintLocator;
class TrackSegmentBlueprintPicker;

// Says when the plan of the road must grow.
class IBuildTrackTrigger {
 public:
  virtual ~IBuildTrackTrigger() = default;

  struct NodeToBuildFromInfo {
    std::shared_ptr<TrackLayoutNode> NodeToBuildFrom;
    int BranchIndex = 0;  // its place among the leaves of the plan
  };
  virtual bool TrackShouldBeBuilt() = 0;
  virtual const std::vector<NodeToBuildFromInfo>& NodesToBuildFrom() const = 0;  // by the latest answer
  virtual void ResetState() = 0;  // after planning
};

// The plan could not grow where it should.
struct ConstraintsNotMetException : Error {
  using Error::Error;
};

// Plans the road of a run and tells what the runner enters. A service of the run, which calls it each frame. Both
// generators get the same seed: equal seeds give equal roads.
class TrackSystem {
 public:
  TrackSystem(IRandomNumberGenerator& randomNumberGenerator, IRandomNumberGenerator& trackRandomNumberGenerator,
              IRunStatsProvider& runStatsProvider, ITrackSystemGameStateProvider& gameStateProvider,
              Ref<TrackSystemConfiguration> configuration, std::shared_ptr<TrackLayout> layout);
  ~TrackSystem();

  void BeginUnlike(const std::vector<Ref<TrackBlueprintTemplate>>& others);  // before the first plan
  void PlanTrackPreTheme();  // the plan alone …
  void PlanTrackPostTheme();  // … its gifts and looks, once the themes are loaded
  void PlanTrack();  // both
  void StyleSegments();  // those whose themes have come
  bool StyleSegmentsIsReady() const;  // all have come
  bool AllThemesLoaded() const { return nodesNeedingTheme_.empty(); }
  IBuildTrackTrigger& BuildTrigger() const { return *buildTrigger_; }

  void CleanUpLayoutUpToPlayer();  // raises the events below, and forgets what lies behind
  bool HasReachedEndOfRun() const;
  void CleanUpLayoutOnRunEnd();
  void DoFinalCleanup();  // after it, only the destructor

  // While a theme is loaded the road repeats a stretch near the runner. False when it cannot.
  bool TryRepeatNodeInLayout(const std::shared_ptr<TrackLayoutNode>& nodeToRepeat);
  // Where the lanes of a node and of those behind it are not as many. False when they are.
  bool TryInsertingMultiLaneAdapter(const std::shared_ptr<TrackLayoutNode>& fromNode);
  void ChangeTrackOrchestratorConfiguration(Ref<TrackOrchestratorConfiguration> configuration);

  std::shared_ptr<TrackLayoutNode> GetCurrentTrackNode() const;  // under the runner, or null
  const IExperience* CurrentExperience() const { return currentExperience_.get(); }  // the last one entered, or null
  std::shared_ptr<TrackLayoutNode> GetRootLayoutNode() const { return layout_->Root(); }
  IRandomNumberGenerator& RandomNumberGenerator() const { return random_; }
  RunnerMode::Pacer& Pacer() const { return *pacer_; }
  RunnerMode::StressEvaluator& StressEvaluator() const { return *stressEvaluator_; }

  Event<Ref<SegmentTheme>> OnThemeTransitioned;
  Event<IExperience&> OnExperienceTransitioned;  // entered
  Event<IExperience&> OnExperienceSelected;  // planned
  Event<const std::vector<Ref<Tag>>&> OnTransitionWithFeatures;  // planned
  Event<const SegmentExperience&> OnSegmentTagsChanged;

 private:
  void AddNode(const std::shared_ptr<TrackLayoutNode>& node);  // made outside a planning pass
  void PlanPickups(TrackLayoutNode& node);
  bool Style(TrackLayoutNode& node);  // false while it waits for its theme

  IRandomNumberGenerator& random_;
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

  const SegmentExperience* currentSegmentExperience_ = nullptr;  // under the runner
  std::shared_ptr<IExperience> currentExperience_;
  TrackLayout::Nodes nodesCreatedThisIteration_, nodesNeedingTheme_;
};

}  // namespace Ostrel::Nembra::RunnerMode
