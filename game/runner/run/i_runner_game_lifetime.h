#pragma once
#include <memory>
#include <string>

#include "engine/data/event.h"
#include "engine/objects/object.h"
#include "game/damage/hazard_types.h"
#include "game/game_state.h"
#include "game/names.h"
#include "game/track/planning/track_system_game_state_provider.h"

namespace Ostrel::Nembra::GameCore {
class FX;
}
namespace Ostrel::Nembra::RunnerMode {
class ActivePowers;
class ITrackCoinManager;
class TrackLayoutNode;
class TrackObjectLifetimeManager;
class TrackOrchestratorConfiguration;
class TrackSystem;
class TrackSystemConfiguration;
}  // namespace Ostrel::Nembra::RunnerMode

namespace Vantor {

namespace Enemies {
class ChaserGameplayManager;
class EnemyGameplayManager;
struct EnemyGameplaySettings;
}  // namespace Enemies
namespace Perks {
class PerksDeck;
}
namespace Pets {
class ActivePetSystem;
}
namespace UI {
class MenuActorPositions;
}
class GameLifetimeAnalytics;
class PlayerData;
class RunnerPawnCamera;
class RunnerPawnExtension;
class ScoreFloater;

// The active run, as the runner, guards, pets, perks and screens see it. Pointers are null until the run has made their
// objects, and after it has removed them.
class IRunnerGameLifetime : public IRunStatsProvider, public ITrackSystemGameStateProvider {
 public:
  // Without a run these give null, 0 and straight ahead.
  static IRunnerGameLifetime* ActiveInstance() { return active_; }
  static void SetActiveInstance(IRunnerGameLifetime* run) { active_ = run; }
  static RunnerPawnExtension* ActiveInstancePawn() { return active_ ? active_->ActivePawn() : nullptr; }
  static Ostrel::Nembra::RunnerMode::ActivePowers* ActivePowers();
  static int CurrentRunMeters() { return active_ ? active_->GetCurrentRunMeters() : 0; }
  static Vec3 TrackForwardAtPawn();
  static Vec3 TrackRightAtPawn();
  static bool IsUsingTestScene() { return active_ && active_->IsTestScene(); }
  static void ShowPerkChoicePopup() {
    if (active_) active_->ShowPerkChoice();
  }
  static void ReportPickUp(const std::string& what) {  // to analytics
    if (active_) active_->LogPickUp(what);
  }

  virtual bool IsRunning() const { return false; }  // true from the first step to the last death
  virtual bool IsTestScene() const { return false; }
  virtual GameState::CurrentGameStateEnum CurrentGameState() const {
    return GameState::CurrentGameStateEnum::OnRunningSceneLoaded;
  }
  virtual RunnerPawnExtension* ActivePawn() const { return nullptr; }
  virtual int GetCurrentRunMeters() const { return 0; }
  virtual int CoinsCollectedThisRun() const { return 0; }
  virtual int PetEggsCollectedThisRun() const { return 0; }
  virtual void AddCoins(int) {}  // for coins from gifts; coins on the road are reported by the runner's OnCoinPickUp
  virtual void ShowCoinBonus() {}  // shows a note for coins that have no picture of their own
  virtual void ShowScoreBonus() {}  // shows that points are worth more from now on
  virtual void AddPetFood(int) {}
  virtual std::string RunnerLastCauseOfDeath() const { return {}; }  // the kind of guard, or else the damage's source
  virtual HazardTypes CurrentPoisonType() const { return HazardTypes::Poison; }  // the hazard of the land

  virtual std::shared_ptr<TrackLayoutNode> GetCurrentTrackLayoutNode() const { return nullptr; }
  virtual Ref<TrackSegment> GetCurrentTrackSegment() const { return nullptr; }
  virtual TrackSystem* ExposeTrackSystem() const { return nullptr; }
  virtual TrackObjectLifetimeManager* ExposeLifetimeManager() const { return nullptr; }
  virtual Ref<TrackOrchestratorConfiguration> NembraConfigurationAsset() const { return nullptr; }
  // The configuration without the changes that the run has made to its copy.
  virtual Ref<TrackSystemConfiguration> ExposeTrackSystemConfig() const { return nullptr; }

  virtual ITrackCoinManager* CoinManager() const { return nullptr; }
  virtual Enemies::EnemyGameplayManager* EnemyManager() const { return nullptr; }
  virtual Enemies::ChaserGameplayManager* Chaser() const { return nullptr; }
  virtual Pets::ActivePetSystem* ActivePet() const { return nullptr; }
  virtual Ref<Vantor::PlayerData> PlayerData() const { return nullptr; }
  virtual Ref<RunnerPawnCamera> RunnerVirtualCamera() const { return nullptr; }
  virtual GameLifetimeAnalytics* Analytics() const { return nullptr; }
  virtual const Enemies::EnemyGameplaySettings* EnemyGameplaySettings() const { return nullptr; }

  // Templates.
  virtual Ref<ScoreFloater> ScoreFloaterPrefab() const { return nullptr; }
  virtual Ref<ScoreFloater> DamageTextPrefab() const { return nullptr; }
  virtual Ref<FX> DestroyObstacleFXPrefab() const;  // the effect from the runner's FXPack

  virtual Perks::PerksDeck* CurrentPerksDeck() const { return nullptr; }
  virtual void ShowPerkChoice() {}
  virtual void LogPickUp(const std::string& /*what*/) {}
  virtual bool InPerkChoiceMoment() const { return false; }
  virtual void SetInPerkChoiceMoment(bool) {}  // false raises PerkChoiceMomentOver
  int PerkChoicesShown = 0;
  Event<> PerkChoiceMomentOver;

  virtual void HandlePauseMenuExitButtonClicked() {}
  bool SkipDeathAnimationWait = false;  // true: the result follows the last death without a wait
  bool HasPendingTutorialFlag = false;

  // ---- what the runner asks of its run ----
  virtual bool SkipHub() const { return false; }  // true if a test or tool begins on the road
  // Positions of runner and pet in the hub.
  virtual UI::MenuActorPositions* MenuActorPositions() const { return nullptr; }
  // Puts the follower on the lane nearest to the runner; needed after a teleport.
  virtual void CreateNewTrackLaneFollower() = 0;
  virtual void HandleEndRun() = 0;  // called after a death without a revive

 private:
  inline static constinit IRunnerGameLifetime* active_ = nullptr;
};

}  // namespace Vantor
