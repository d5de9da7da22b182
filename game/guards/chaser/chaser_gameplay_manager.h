#pragma once
#include <span>

#include "framework/events/game_event_data.h"
#include "game/enemies/game_escalation_data.h"
#include "game/guards/chaser/chaser_enemy_behaviour.h"

namespace Vantor::Enemies {

// Sends the chaser after the runner from a certain danger level on. The run owns it and updates it once a frame.
class ChaserGameplayManager {
 public:
  explicit ChaserGameplayManager(Ref<ChaserEnemyBehaviour> chaserPrefab);
  ~ChaserGameplayManager();
  ChaserGameplayManager(const ChaserGameplayManager&) = delete;
  ChaserGameplayManager& operator=(const ChaserGameplayManager&) = delete;

  static ChaserGameplayManager* ActiveInstance();  // that of the current run; null without a run

  const ChaserEnemySettings& Stats() const;  // settings for the distance run so far
  int BeginChaseDangerLevel() const { return Stats().BeginChangeMinDangerLevel; }
  int RageModeDangerLevel() const { return Stats().RageModeDangerLevel; }

  void TakeSettingsOfRoad();  // called again when the run changes roads
  void UpdateTick();
  void StopChase();
  void HideChaserInstant();  // removes the chaser from the picture at once; call StopChase before
  void OnPawnDeath();
  bool ShouldChase() const { return isChasing_; }
  bool IsChaserChasing() const { return isChasing_; }
  const Ref<ChaserEnemyBehaviour>& Chaser() const { return chaser_; }  // null before the danger has changed

  static int DangerLevel();  // of the current run; 0 without a run
  static std::span<const float> DangerLevels();  // seconds that each level of the current run lasts
  static int MaxDangerLevel();  // number of these levels; 8 if there are none
  static float ChaseDurationPerDangerLevel();  // seconds until the first star fades
  static void RaiseDangerLevel() { RaiseDangerLevelByAmount(1); }
  static void RaiseDangerLevelByAmount(float amount);
  static void BeginChase() {}  // this and the next do nothing: the danger level alone decides
  static void EndChase() {}

 private:
  void OnHeartsLost(const IGameEventData*) { heartWasLost_ = true; }
  void OnDangerLevelChanged(const IGameEventData* data);
  ChaserEnemyBehaviour& GetOrCreateChaserObject();

  Ref<GameEscalationData> escalation_;
  Ref<ChaserEnemyBehaviour> prefab_;
  Ref<ChaserEnemyBehaviour> chaser_;  // the scene's own, or else created from prefab_
  bool isChasing_ = false;
  bool heartWasLost_ = false;  // since the danger rose last
};

}  // namespace Vantor::Enemies
