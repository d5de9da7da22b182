/*
 * Turns changes of the danger level into a chase. When the level reaches the threshold of the
 * current settings, the chaser is sent after the runner; a level below it, a dead runner or a
 * danger of zero calls it off. isChasing_ pairs each start with one stop, for the chaser as well
 * as for the analytics.
 */
#include "game/guards/chaser/chaser_gameplay_manager.h"

#include <utility>

#include "engine/scenes/scenes.h"
#include "engine/text/numbers.h"
#include "framework/events/game_event_system.h"
#include "game/enemies/enemy_gameplay_manager.h"
#include "game/fallback_settings_assets.h"
#include "game/game_events.h"
#include "game/guards/enemy_director.h"
#include "game/runner/run/game_lifetime_analytics.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/planning/track_system_configuration.h"

namespace Vantor::Enemies {

ChaserGameplayManager::ChaserGameplayManager(Ref<ChaserEnemyBehaviour> chaserPrefab) : prefab_(chaserPrefab) {
  // Needs an active run, which it reads without a null check. The settings come before the
  // listeners, because OnDangerLevelChanged compares the level with them.
  TakeSettingsOfRoad();
  // Listeners run in the order they registered: a lost heart has to come before the danger that it raises.
  GameEventSystem::ListenFor(GameEvents::HeartsLost, this, &ChaserGameplayManager::OnHeartsLost);
  GameEventSystem::ListenFor(GameEvents::DangerLevelChanged, this, &ChaserGameplayManager::OnDangerLevelChanged);
}

ChaserGameplayManager::~ChaserGameplayManager() {
  GameEventSystem::StopListening(GameEvents::HeartsLost, this);
  GameEventSystem::StopListening(GameEvents::DangerLevelChanged, this);
  // The chaser keeps a plain pointer to this manager, so its whole object goes too, even if the
  // scene brought it along.
  if (chaser_) Destroy(&chaser_->Owner());
}

ChaserGameplayManager* ChaserGameplayManager::ActiveInstance() {
  const IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
  return run ? run->Chaser() : nullptr;
}

void ChaserGameplayManager::TakeSettingsOfRoad() {
  const Ref<TrackOrchestratorConfiguration> road = IRunnerGameLifetime::ActiveInstance()->NembraConfigurationAsset();
  const Ref<GameEscalationData> next = FallbackSettingsAssets::Or(road ? road->GameEscalationData() : nullptr);
  if (next == escalation_) return;  // the stages that the run has reached still hold
  escalation_ = next;
  escalation_->Initialize();
}

const ChaserEnemySettings& ChaserGameplayManager::Stats() const { return escalation_->GetCurrentChaserStats(); }

ChaserEnemyBehaviour& ChaserGameplayManager::GetOrCreateChaserObject() {
  if (!chaser_) chaser_ = scenes->FindAny<ChaserEnemyBehaviour>();
  if (!chaser_) chaser_ = &Instantiate(*prefab_);
  return *chaser_;
}

void ChaserGameplayManager::OnDangerLevelChanged(const IGameEventData* data) {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  // Tested first, so that no chaser is created for a dead runner.
  if (!runner || runner->Health().IsDead()) return StopChase();
  ChaserEnemyBehaviour& chaser = GetOrCreateChaserObject();
  if (DangerLevel() < BeginChaseDangerLevel()) {
    StopChase();
  } else if (!std::exchange(isChasing_, true)) {
    IRunnerGameLifetime::ActiveInstance()->Analytics()->OnStartChasing();
    chaser.BeginChase(*this);
  }
  const auto* const change = dynamic_cast<const IGameEventData::IValueProvider*>(data);
  if (!change) return;
  const int rise = ToInt32(change->ValueChange());
  // A chase that is due has begun by now, so the chaser knows its rage threshold even when the
  // first rise goes straight to that level.
  chaser.HandleDangerLevelChange(rise, ToInt32(change->Total()), heartWasLost_);
  // Only a rise uses up the lost heart; after a fall it still counts for the next rise.
  if (rise > 0) heartWasLost_ = false;
}

void ChaserGameplayManager::UpdateTick() {
  // The threshold can change with the distance, but a running chase is compared with it only when
  // the danger level changes next.
  escalation_->UpdateEnemyStats(IRunnerGameLifetime::CurrentRunMeters());
  if (DangerLevel() == 0) StopChase();
}

int ChaserGameplayManager::DangerLevel() {
  const EnemyGameplayManager* const guards = EnemyGameplayManager::Instance();
  return guards ? guards->DangerLevel() : 0;
}

std::span<const float> ChaserGameplayManager::DangerLevels() {
  const EnemyDirector* const guards = EnemyDirector::Current();
  return guards ? std::span(guards->Settings().SecondsToDrain) : std::span<const float>();
}

int ChaserGameplayManager::MaxDangerLevel() {
  constexpr int WithoutLevels = 8;
  return DangerLevels().empty() ? WithoutLevels : static_cast<int>(DangerLevels().size());
}

float ChaserGameplayManager::ChaseDurationPerDangerLevel() {
  constexpr float Usual = 8;
  // An empty list, or a first entry of zero or less, gives 8 seconds. With entries 5 and 7 the
  // result is 5.
  return !DangerLevels().empty() && DangerLevels().front() > 0 ? DangerLevels().front() : Usual;
}

void ChaserGameplayManager::RaiseDangerLevelByAmount(float amount) { EnemyGameplayManager::RaiseDangerLevel(amount); }

void ChaserGameplayManager::StopChase() {
  // UpdateTick comes here in every frame without danger, so only the first call after a chase may
  // go on. isChasing_ is set only once chaser_ exists, so the call below needs no null check.
  if (!std::exchange(isChasing_, false)) return;
  if (const auto* const run = IRunnerGameLifetime::ActiveInstance()) run->Analytics()->OnStopChasing();
  chaser_->Retreat();
}

void ChaserGameplayManager::HideChaserInstant() {
  if (chaser_) chaser_->HideInstant();
}

void ChaserGameplayManager::OnPawnDeath() {
  // Raises the event alone: the chase counts as running until StopChase.
  if (isChasing_) chaser_->Victory();
}

}  // namespace Vantor::Enemies
