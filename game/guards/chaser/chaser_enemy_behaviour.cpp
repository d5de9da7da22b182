#include "game/guards/chaser/chaser_enemy_behaviour.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/loop/time.h"
#include "engine/physics/queries.h"
#include "framework/events/game_event_system.h"
#include "game/game_events.h"
#include "game/guards/chaser/chaser_gameplay_manager.h"
#include "game/layer_masks.h"
#include "game/runner/runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Enemies {
namespace {

Vec3 RoadForwardAt(const RunnerPawnExtension& runner) {
  const ITrackLaneFollower* const lane = runner.TrackLaneFollower();
  return lane ? Normalized(lane->Tangent()) : runner.Owner().Forward();
}

// On the road below, or a little way down into what has no ground.
Vec3 Grounded(Vec3 place) {
  constexpr float Deepest = 16;  // metres
  const Hit ground = RayCast(place + Up, -Up, 1 + Deepest, LayerMasks::Ground, Triggers::Ignore);
  return ground.Collider ? ground.Point : place - Up * Deepest;
}

}  // namespace

void ChaserEnemyBehaviour::Describe(TypeBuilder<ChaserEnemyBehaviour>& type) {
  type.Field("StartArriving", &ChaserEnemyBehaviour::StartArriving)
      .Field("StartDeparting", &ChaserEnemyBehaviour::StartDeparting)
      .Field("Alert", &ChaserEnemyBehaviour::Alert)
      .Field("LaneChangeAny", &ChaserEnemyBehaviour::LaneChangeAny)
      .Field("LaneChangeLeft", &ChaserEnemyBehaviour::LaneChangeLeft)
      .Field("LaneChangeRight", &ChaserEnemyBehaviour::LaneChangeRight)
      .Field("OnDangerLevelChange", &ChaserEnemyBehaviour::OnDangerLevelChange)
      .Field("BeginRageMode", &ChaserEnemyBehaviour::BeginRageMode)
      .Field("EndRageMode", &ChaserEnemyBehaviour::EndRageMode)
      .Field("Victory", &ChaserEnemyBehaviour::Victory)
      .Operation("TriggerLookBack", &ChaserEnemyBehaviour::TriggerLookBack);
}

void ChaserEnemyBehaviour::TriggerLookBack() { GameEventSystem::Report(GameEvents::RunnerLookBack); }

void ChaserEnemyBehaviour::Show(std::string_view trigger) {
  if (auto* const animator = Owner().FindInChildren<Animator>()) animator->SetTrigger(trigger);
}

void ChaserEnemyBehaviour::BeginChase(const ChaserGameplayManager& chase) {
  chase_ = &chase;
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (mode_ == MovementMode::Arriving || !runner) return;
  constexpr float FromBehind = 14;  // metres behind the runner: it gallops into the picture
  const Vec3 ahead = RoadForwardAt(*runner);
  Owner().SetPose(Grounded(runner->Position() - ahead * FromBehind), LookRotation(ahead));
  mode_ = MovementMode::Arriving;
  Show("RunStart");
  StartArriving();
}

void ChaserEnemyBehaviour::Retreat() {
  if (mode_ != MovementMode::Arriving) return;
  mode_ = MovementMode::Departing;
  StartDeparting();
}

void ChaserEnemyBehaviour::HandlePlayerDeath() {
  mode_ = MovementMode::EnemyVictory;
  Show("Victory");
  Victory();
}

void ChaserEnemyBehaviour::HideInstant() {
  mode_ = MovementMode::Idle;
  Owner().SetPosition({0, -10000, 0});
  Show("ResetVictory");
}

void ChaserEnemyBehaviour::HandleDangerLevelChange(int change, int level) {
  OnDangerLevelChange(level);
  const bool rages = mode_ == MovementMode::Arriving && level >= chase_->Stats().RageModeDangerLevel;
  if (std::exchange(isRaging_, rages) != rages) {
    if (auto* const animator = Owner().FindInChildren<Animator>()) animator->SetFloat("Rage", rages ? 1.f : 0.f);
    rages ? BeginRageMode() : EndRageMode();
  }
  if (change <= 0 || mode_ != MovementMode::Arriving) return;
  alertedAt_ = Time::Now();
  Show("Alert");
  Alert();
}

// It follows outside the picture. With each star that the runner gets it comes close for a moment, so that one sees what
// the star means.
float ChaserEnemyBehaviour::DistanceToRunner() const {
  constexpr float Close = 3.7f, Seconds = 1.5f;  // metres: its head and the runner's feet are in sight; for so long
  const float share = std::min(static_cast<float>(Time::Now() - alertedAt_) / Seconds, 1.f);
  const float follows = chase_->Stats().FollowDistance;
  return follows - std::max(follows - Close, 0.f) * std::sin(Pi * share);
}

void ChaserEnemyBehaviour::OnUpdate() {
  constexpr float LeftBehind = 30;  // metres: nobody sees it go
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  switch (mode_) {
    case MovementMode::Idle: return;
    case MovementMode::Departing:
      if (!runner || Distance(runner->Position(), Owner().Position()) > LeftBehind) HideInstant();
      return;
    case MovementMode::Arriving:
    case MovementMode::EnemyVictory: Follow(Time::Delta());
  }
}

void ChaserEnemyBehaviour::Follow(float seconds) {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!runner || seconds == 0) return;
  constexpr float CatchesUp = 10;  // times a second
  const Vec3 ahead = RoadForwardAt(*runner), aside = Cross(Up, ahead);
  const Vec3 behind = -ahead * DistanceToRunner(), beside = aside * 1.6f + ahead * 0.9f;  // there one sees both
  const Vec3 wanted = Grounded(runner->Position() + (mode_ == MovementMode::EnemyVictory ? beside : behind));
  const float speed = mode_ == MovementMode::Arriving ? runner->ForwardSpeed() : 0;
  const Vec3 runsAlong = ahead * (speed * seconds);  // else it would fall back the faster they run
  const Vec3 before = Owner().Position();
  const Vec3 now = Lerp(before + runsAlong, wanted, CatchesUp * seconds);

  const float sideways = Dot(wanted - before, aside);
  if (mode_ == MovementMode::Arriving && std::abs(sideways) > 1 && Time::Now() - lastLaneChange_ > 0.25) {
    lastLaneChange_ = Time::Now();
    Show(sideways > 0 ? "LaneChangeRight" : "LaneChangeLeft");
    LaneChangeAny();
    sideways > 0 ? LaneChangeRight() : LaneChangeLeft();
  }
  Owner().SetPose(now, LookRotation(mode_ == MovementMode::EnemyVictory ? ahead - aside * 0.8f : ahead));
}

}  // namespace Vantor::Enemies
