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
#include "game/runner/look_back_event_data.h"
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

constexpr float VisitSeconds = 1.8f;  // half of them quite near
constexpr float Beside = 2.1f, Ahead = 4.5f;  // metres from the runner: there even a narrow picture shows both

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
      .Field("Tramples", &ChaserEnemyBehaviour::Tramples_)
      .Field("ShadowAhead", &ChaserEnemyBehaviour::ShadowAhead_)
      .Operation("TriggerLookBack", &ChaserEnemyBehaviour::TriggerLookBack);
}

void ChaserEnemyBehaviour::TriggerLookBack() {
  GameEventSystem::Report(GameEvents::RunnerLookBack, LookBackEventData(side_ > 0));
}

void ChaserEnemyBehaviour::Show(std::string_view trigger) {
  if (animator_) animator_->SetTrigger(trigger);
}

void ChaserEnemyBehaviour::BeginChase(const ChaserGameplayManager& chase) {
  chase_ = &chase;
  animator_ = Owner().FindInChildren<Animator>();
  glanceLayer_ = animator_ ? animator_->LayerIndex("GlanceLayer") : -1;
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (mode_ == MovementMode::Arriving || !runner) return;
  constexpr float FromBehind = 14;  // metres behind the runner: it gallops into the picture
  const Vec3 ahead = RoadForwardAt(*runner);
  Owner().SetPose(Grounded(runner->Position() - ahead * FromBehind), LookRotation(ahead));
  mode_ = MovementMode::Arriving;
  TakeSide(SideWithRoom());  // the runner looks back to that side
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
  TakeSide(SideWithRoom());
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
    if (animator_) animator_->SetFloat("Rage", rages ? 1.f : 0.f);
    rages ? BeginRageMode() : EndRageMode();
  }
  if (change <= 0 || mode_ != MovementMode::Arriving) return;
  alertedAt_ = Time::Now();
  TakeSide(SideWithRoom());
  Show("Alert");
  Alert();
}

// It follows outside the picture. With each star that the runner gets it draws level for a moment and looks at him, so
// that one sees what the star means.
float ChaserEnemyBehaviour::Nearness() const {
  const float share = std::min(static_cast<float>(Time::Now() - alertedAt_) / VisitSeconds, 1.f);
  return std::min(1.4f * std::sin(Pi * share), 1.f);
}

static bool HasRoom(const RunnerPawnExtension& runner, float side) {
  const Vec3 place = runner.Position() + Cross(Up, RoadForwardAt(runner)) * (side * Beside);
  return std::abs(Grounded(place).y - runner.GroundInfo().HitLocation.y) < 1;
}

// -1 left of the runner, 1 right of him, 0 where the road is too narrow.
float ChaserEnemyBehaviour::SideWithRoom() const {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!runner) return 0;
  return HasRoom(*runner, 1) ? 1 : HasRoom(*runner, -1) ? -1 : 0;
}

void ChaserEnemyBehaviour::TakeSide(float side) {
  side_ = crossing_ = side;
  LookAtRunner();
}

void ChaserEnemyBehaviour::LookAtRunner() {
  if (animator_) animator_->Play(crossing_ > 0 ? "GlanceLeft" : "GlanceRight", glanceLayer_);
}

Vec3 ChaserEnemyBehaviour::PlaceBehind(Vec3 ahead) const {
  constexpr float Close = 3.7f;  // metres: right behind him, where there is no room beside him
  const float follows = chase_->Stats().FollowDistance, near = Nearness();
  if (side_ == 0) return -ahead * (follows - std::max(follows - Close, 0.f) * near);
  const Vec3 aside = Cross(Up, ahead) * (crossing_ * Beside * std::min(3 * near, 1.f));  // around him, not through him
  return aside + ahead * std::lerp(Ahead, near * Ahead - follows * (1 - near), std::abs(crossing_));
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
  const bool isBeside = mode_ == MovementMode::Arriving && side_ != 0 && Nearness() > 0;
  if (isBeside && !HasRoom(*runner, side_) && HasRoom(*runner, -side_)) {  // he takes its lane
    side_ = -side_;
    alertedAt_ = std::max(alertedAt_, Time::Now() - VisitSeconds / 2);  // it falls back only once it is across
  }
  constexpr float Crosses = 5;  // sides a second, in front of him
  const float from = std::exchange(crossing_, MoveTowards(crossing_, side_, Crosses * seconds));
  if (from * crossing_ <= 0 && from != crossing_) LookAtRunner();
  constexpr float CatchesUp = 10;  // times a second
  const Vec3 ahead = RoadForwardAt(*runner), aside = Cross(Up, ahead);
  const Vec3 beside = aside * (1.6f * side_) + ahead * 0.9f;  // there one sees both
  Vec3 wanted =
      Grounded(runner->Position() + (mode_ == MovementMode::EnemyVictory && side_ != 0 ? beside : PlaceBehind(ahead)));
  if (crossing_ != side_) wanted.y = runner->GroundInfo().HitLocation.y;  // for a moment it may be beside the road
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
  const bool isSeen = Nearness() > 0.3f;
  if (ShadowAhead_) ShadowAhead_->SetActive(mode_ == MovementMode::Arriving && !isSeen);
  const float turned = crossing_ * (mode_ == MovementMode::EnemyVictory ? 0.8f : 0.6f * Nearness());  // towards him
  Owner().SetPose(now, LookRotation(ahead - aside * turned));
  if (Tramples_) {
    Tramples_->SetActive(mode_ == MovementMode::Arriving && isSeen);
    Tramples_->SetRotation(LookRotation(ahead));  // the runner's own lane stays as it is
  }
  Glance();
}

// Its body gallops on while its face turns back to the runner, and with him to the camera.
void ChaserEnemyBehaviour::Glance() {
  if (animator_) animator_->SetLayerWeight(glanceLayer_, std::abs(crossing_) * Nearness());
}

}  // namespace Vantor::Enemies
