#pragma once
#include <memory>

#include "game/names.h"
#include "game/track/endless_road.h"

namespace Vantor {

namespace Enemies {
class ChaserEnemyBehaviour;
class ChaserGameplayManager;
class EnemyDirector;
struct EnemyGameplaySettings;
class PlaceholderEnemyAssetCollection;
}  // namespace Enemies
class RunnerPawnExtension;

// The road of one run and the guards on it. Wishes of the map and of developer tools take precedence over this object's
// fields.
class RoadOfRun {
 public:
  static void Describe(TypeBuilder<RoadOfRun>& type);
  RoadOfRun();
  ~RoadOfRun();

  // Chooses the road and its guards. Throws InvalidOperation without a configuration.
  void SetupTrack(ITrackSystemGameStateProvider& game, IRunStatsProvider& stats);
  bool Build();  // builds the next part; returns whether there is enough road to start the run
  bool HasLanes() const;  // whether the runner can be put on the road; its ground may still be invisible
  bool IsStartDrawn() const;  // whether there is enough road for the hub, where only its start is visible
  void Update(const RunnerPawnExtension& runner);  // called each frame of the run
  void FindStretchBelow(const RunnerPawnExtension& runner);  // updates LastStretch, for use between two frames
  void ContinueAs(TrackOrchestratorConfiguration& next);  // plans all further stretches by `next`
  void Clear();  // removes guards and road from the scene

  EndlessRoad* Track() const { return track_.get(); }  // null before SetupTrack
  std::shared_ptr<TrackLayoutNode> Here() const;  // the stretch below the runner; null before SetupTrack
  // The last stretch that the runner touched; keeps its value while he flies.
  Ref<TrackSegment> LastStretch() const { return lastStretch_; }
  Ref<TrackOrchestratorConfiguration> Orchestrator() const { return orchestrator_; }
  Ref<TrackSystemConfiguration> AuthoredConfiguration() const { return TrackSystemConfig_; }

  Enemies::EnemyDirector* Guards() const { return guards_.get(); }  // null if the game has no settings for guards
  Enemies::ChaserGameplayManager* Chaser() const { return chaser_.get(); }  // null without guards

 private:
  void ChooseConfiguration();
  int ChooseSeed() const;  // logged, because equal seeds give equal roads
  void CreateGuards();
  void CheckForChaseTags(const SegmentExperience& stretch);

  Ref<TrackSystemConfiguration> TrackSystemConfig_;  // the default road
  Ref<Enemies::ChaserEnemyBehaviour> ChaserPrefab_;
  Ref<Enemies::PlaceholderEnemyAssetCollection> EnemyAssetFallbacksCollection_;  // not used: no kind lacks its body
  Ref<Tag> BeginChaseTag_, EndChaseTag_;  // tags of stretches at which the chaser appears and leaves
  Ref<Enemies::EnemyGameplaySettings> SharedEnemySettings_;  // for all guards; null: the game's fallback asset
  bool ForceBuildTrackOnNextUpdate_ = false;  // plans more road than the run needs in its first frame

  Owned<TrackSystemConfiguration> configuration_;  // a copy of the road's configuration, which the run changes
  Owned<TrackOrchestratorConfiguration> ownOrchestrator_;  // a copy, made if the map changes the road
  Ref<TrackOrchestratorConfiguration> orchestrator_;
  std::unique_ptr<EndlessRoad> track_;
  bool stands_ = false;  // true once there is enough road to start the run
  std::unique_ptr<Enemies::EnemyDirector> guards_;
  std::unique_ptr<Enemies::ChaserGameplayManager> chaser_;
  Ref<TrackSegment> lastStretch_;
};

}  // namespace Vantor
