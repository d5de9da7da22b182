#pragma once
#include <memory>
#include <string>

#include "engine/data/event.h"
#include "engine/objects/object.h"
#include "game/damage/hazard_types.h"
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

// The active run, for everybody who takes part in it. What is not there yet, or not any more, is null.
class IRunnerGameLifetime : public IRunStatsProvider, public ITrackSystemGameStateProvider {
 public:
  // Without a run: null, 0, straight ahead.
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

  virtual bool IsRunning() const { return false; }  // from the first step to the last death
  virtual bool IsTestScene() const { return false; }
  virtual RunnerPawnExtension* ActivePawn() const { return nullptr; }
  virtual int GetCurrentRunMeters() const { return 0; }
  virtual int CoinsCollectedThisRun() const { return 0; }
  virtual int PetEggsCollectedThisRun() const { return 0; }
  virtual void AddCoins(int) {}  // given to the runner; those that it picks up come by its OnCoinPickUp
  virtual void ShowCoinBonus() {}  // for coins that nobody sees coming
  virtual void ShowScoreBonus() {}  // points are worth more from now on
  virtual void AddPetFood(int) {}
  virtual std::string RunnerLastCauseOfDeath() const { return {}; }  // a guard's kind, or what else hurt him
  virtual HazardTypes CurrentPoisonType() const { return HazardTypes::Poison; }  // the hazard of the land

  virtual std::shared_ptr<TrackLayoutNode> GetCurrentTrackLayoutNode() const { return nullptr; }
  virtual Ref<TrackSegment> GetCurrentTrackSegment() const { return nullptr; }
  virtual TrackSystem* ExposeTrackSystem() const { return nullptr; }
  virtual TrackObjectLifetimeManager* ExposeLifetimeManager() const { return nullptr; }
  virtual Ref<TrackOrchestratorConfiguration> NembraConfigurationAsset() const { return nullptr; }
  virtual Ref<TrackSystemConfiguration> ExposeTrackSystemConfig() const { return nullptr; }  // as it is authored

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
  virtual Ref<FX> DestroyObstacleFXPrefab() const;  // the runner's own, unless the run has another one

  virtual Perks::PerksDeck* CurrentPerksDeck() const { return nullptr; }
  virtual void ShowPerkChoice() {}
  virtual bool InPerkChoiceMoment() const { return false; }
  virtual void SetInPerkChoiceMoment(bool) {}  // raises the event below when one ends
  int PerkChoicesShown = 0;
  Event<> PerkChoiceMomentOver;

  virtual void HandlePauseMenuExitButtonClicked() {}
  bool SkipDeathAnimationWait = false;  // the end of the run comes at once
  bool HasPendingTutorialFlag = false;

  // What the runner asks of its run.
  virtual bool SkipHub() const { return false; }  // tests and tools
  virtual UI::MenuActorPositions* MenuActorPositions() const { return nullptr; }  // where it stands in the hub
  virtual void CreateNewTrackLaneFollower() = 0;  // at the runner's place; after it was put elsewhere
  virtual void HandleEndRun() = 0;  // that was the last death

 private:
  inline static constinit IRunnerGameLifetime* active_ = nullptr;
};

}  // namespace Vantor
