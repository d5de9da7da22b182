#pragma once
#include <memory>
#include <optional>

#include "game/names.h"
#include "game/track/endless_road.h"

namespace Vantor {

namespace Enemies {
class ChaserEnemyBehaviour;
class ChaserGameplayManager;
class EnemyDirector;
}  // namespace Enemies
class RunnerPawnExtension;

// The road of one run, and the guards on it. What the map or a developer's tool asks for goes before its own fields.
class RoadOfRun {
 public:
  static void Describe(TypeBuilder<RoadOfRun>& type);
  RoadOfRun();
  ~RoadOfRun();

  // Chooses the road and its guards. Throws InvalidOperation without a configuration.
  void Plan(ITrackSystemGameStateProvider& game, IRunStatsProvider& stats);
  bool Build();  // a part of it; true once there is enough to run on
  bool HasLanes() const;  // enough for the hub, which shows only where the road begins
  void RememberBeginning() const;  // the next road begins in another way
  void Update(const RunnerPawnExtension& runner);  // each frame of the run
  void Clear();  // guards and road leave the scene

  EndlessRoad* Track() const { return track_.get(); }  // null before Plan
  std::shared_ptr<TrackLayoutNode> Here() const;  // under the runner; null before Plan
  Ref<TrackSegment> LastStretch() const { return lastStretch_; }  // that the runner was on; stays while he flies
  Vec3 Start() const { return configuration_->StartingPosition; }
  Ref<TrackOrchestratorConfiguration> Orchestrator() const { return orchestrator_; }
  Ref<TrackSystemConfiguration> AuthoredConfiguration() const { return TrackSystemConfig_; }

  Enemies::EnemyDirector* Guards() const { return guards_.get(); }  // null where the game has no settings for them
  Enemies::ChaserGameplayManager* Chaser() const { return chaser_.get(); }  // null without guards

 private:
  void ChooseConfiguration();
  std::optional<int> WishedSeed() const;  // none: each run has its own
  void CreateGuards();
  void CheckForChaseTags(const SegmentExperience& stretch);

  Ref<TrackSystemConfiguration> TrackSystemConfig_;  // the usual road
  Ref<Enemies::ChaserEnemyBehaviour> ChaserPrefab_;
  Ref<Tag> BeginChaseTag_, EndChaseTag_;  // of stretches that bring the chaser, or send it away

  Owned<TrackSystemConfiguration> configuration_;  // a copy: the run changes it
  Owned<TrackOrchestratorConfiguration> ownOrchestrator_;  // a copy, when the map wants something special
  Ref<TrackOrchestratorConfiguration> orchestrator_;
  std::unique_ptr<EndlessRoad> track_;
  bool stands_ = false;  // as far as a run needs it to begin
  std::unique_ptr<Enemies::EnemyDirector> guards_;
  std::unique_ptr<Enemies::ChaserGameplayManager> chaser_;
  Ref<TrackSegment> lastStretch_;
};

}  // namespace Vantor
