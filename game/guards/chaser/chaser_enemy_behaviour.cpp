/*
 * Moves the chaser behind the runner and raises the events that animations, sounds and effects are
 * bound to. The mode decides what a frame does: while arriving or active, the chaser closes in on
 * a point behind the runner; after a victory it is put right on that point; otherwise it stays
 * where it is. The following distance and the rage threshold come from the manager that BeginChase
 * hands over, so OnUpdate does nothing before that call.
 */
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
#include "game/raise_safely.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Enemies {

void ChaserEnemyBehaviour::Describe(TypeBuilder<ChaserEnemyBehaviour>& type) {
  type.Field("BeginStartOfRun", &ChaserEnemyBehaviour::BeginStartOfRun)
      .Field("StartArriving", &ChaserEnemyBehaviour::StartArriving)
      .Field("EndArriving", &ChaserEnemyBehaviour::EndArriving)
      .Field("StartActive", &ChaserEnemyBehaviour::StartActive)
      .Field("EndActive", &ChaserEnemyBehaviour::EndActive)
      .Field("StartDeparting", &ChaserEnemyBehaviour::StartDeparting)
      .Field("EndDeparting", &ChaserEnemyBehaviour::EndDeparting)
      .Field("StopChase", &ChaserEnemyBehaviour::StopChase)
      .Field("Alert", &ChaserEnemyBehaviour::Alert)
      .Field("AlertWithoutStumble", &ChaserEnemyBehaviour::AlertWithoutStumble)
      .Field("LaneChangeAny", &ChaserEnemyBehaviour::LaneChangeAny)
      .Field("LaneChangeLeft", &ChaserEnemyBehaviour::LaneChangeLeft)
      .Field("LaneChangeRight", &ChaserEnemyBehaviour::LaneChangeRight)
      .Field("OnDangerLevelChange", &ChaserEnemyBehaviour::OnDangerLevelChange)
      .Field("BeginRageMode", &ChaserEnemyBehaviour::BeginRageMode)
      .Field("EndRageMode", &ChaserEnemyBehaviour::EndRageMode)
      .Field("Victory", &ChaserEnemyBehaviour::Victory);
  type.Field("AnimatorController", &ChaserEnemyBehaviour::AnimatorController_)
      .Field("HubIdleTrigger", &ChaserEnemyBehaviour::HubIdleTrigger_)
      .Field("RunStartTrigger", &ChaserEnemyBehaviour::RunStartTrigger_)
      .Field("AlertTrigger", &ChaserEnemyBehaviour::AlertTrigger_)
      .Field("LaneChangeLeftTrigger", &ChaserEnemyBehaviour::LaneChangeLeftTrigger_)
      .Field("LaneChangeRightTrigger", &ChaserEnemyBehaviour::LaneChangeRightTrigger_)
      .Field("VictoryTrigger", &ChaserEnemyBehaviour::VictoryTrigger_)
      .Field("RageParam", &ChaserEnemyBehaviour::RageParam_)
      .Field("ResetVictoryTrigger", &ChaserEnemyBehaviour::ResetVictoryTrigger_)
      .Field("GroundLayer", &ChaserEnemyBehaviour::GroundLayer_);
  type.Operation("PlayHubIdleAnim", &ChaserEnemyBehaviour::PlayHubIdleAnim)
      .Operation("PlayStartOfRunAnim", &ChaserEnemyBehaviour::PlayStartOfRunAnim)
      .Operation("PlayAlertAnim", &ChaserEnemyBehaviour::PlayAlertAnim)
      .Operation("ResetWinAnim", &ChaserEnemyBehaviour::ResetWinAnim)
      .Operation("PlayLaneChangeRight", &ChaserEnemyBehaviour::PlayLaneChangeRight)
      .Operation("PlayLaneChangeLeft", &ChaserEnemyBehaviour::PlayLaneChangeLeft)
      .Operation("PlayVictoryAnim", &ChaserEnemyBehaviour::PlayVictoryAnim)
      .Operation("PlayRunLoopAnim", &ChaserEnemyBehaviour::PlayRunLoopAnim)
      .Operation("PlayRageAnimLoop", &ChaserEnemyBehaviour::PlayRageAnimLoop)
      .Operation("StopRageAnimLoop", &ChaserEnemyBehaviour::StopRageAnimLoop)
      .Operation("TriggerLookBack", &ChaserEnemyBehaviour::TriggerLookBack);
}

// ---- animation ----

void ChaserEnemyBehaviour::SetTrigger(const std::string& parameter) { AnimatorController_->SetTrigger(parameter); }

void ChaserEnemyBehaviour::SetRage(float rage) { AnimatorController_->SetFloat(RageParam_, rage); }

void ChaserEnemyBehaviour::PlayRunLoopAnim() { AnimatorController_->Play("Chasing"); }

void ChaserEnemyBehaviour::TriggerLookBack() { GameEventSystem::Report(GameEvents::RunnerLookBack); }

// ---- chase ----

void ChaserEnemyBehaviour::ChangeMode(MovementMode mode) {
  // The new mode is stored before any event is raised, so a listener that asks CurrentMovementMode
  // already gets the new one. The end of the old mode is told before the start of the next: going
  // from Arriving to Departing raises EndArriving, then StartDeparting. Setting the same mode
  // again raises nothing.
  const MovementMode before = std::exchange(mode_, mode);
  if (before == mode) return;
  if (before == MovementMode::Arriving) RaiseSafely(*this, EndArriving);
  if (before == MovementMode::Active) RaiseSafely(*this, EndActive);
  if (before == MovementMode::Departing) RaiseSafely(*this, EndDeparting);
  // In the first chase hasChased_ is still false here, because BeginChase sets it after this call.
  // BeginStartOfRun then takes the place of StartArriving.
  if (mode == MovementMode::Arriving && hasChased_) RaiseSafely(*this, StartArriving);
  if (mode == MovementMode::Active) RaiseSafely(*this, StartActive);
  if (mode == MovementMode::Departing) RaiseSafely(*this, StartDeparting);
}

void ChaserEnemyBehaviour::BeginChase(const ChaserGameplayManager& chase) {
  chase_ = &chase;
  ChangeMode(MovementMode::Arriving);
  if (!std::exchange(hasChased_, true)) RaiseSafely(*this, BeginStartOfRun);
}

void ChaserEnemyBehaviour::Retreat() {
  ChangeMode(MovementMode::Departing);
  StopChase();
}

void ChaserEnemyBehaviour::HandlePlayerDeath() {
  // ChangeMode has no start event for EnemyVictory, so Victory is raised here, once the mode is
  // set.
  ChangeMode(MovementMode::EnemyVictory);
  Victory();
}

void ChaserEnemyBehaviour::HideInstant() {
  ChangeMode(MovementMode::Idle);
  // Idle has to be set as well, or OnUpdate would pull the chaser back up to the road. ChaserCatch
  // also takes Idle as the sign to let go of the runner.
  Owner().SetPosition({0, -10000, 0});
  ResetWinAnim();
}

void ChaserEnemyBehaviour::HandleDangerLevelChange(int change, int level, bool heartWasLost) {
  OnDangerLevelChange(level);
  // Without a chase there is no threshold and so no rage. With a threshold of 4, a step from 3 to
  // 4 begins the rage, one from 4 to 5 raises neither event, and a fall to 3 ends it.
  const bool rages = chase_ && level >= chase_->RageModeDangerLevel();
  if (std::exchange(isRaging_, rages) != rages) rages ? BeginRageMode() : EndRageMode();
  if (change <= 0) return;
  Alert();
  if (!heartWasLost) AlertWithoutStumble();
}

// Valid only after BeginChase has set chase_; OnUpdate checks this before it gets here.
float ChaserEnemyBehaviour::FollowDistance() const { return chase_->Stats().FollowDistance; }

// ---- movement ----

static Vec3 RoadForwardAt(const RunnerPawnExtension& runner) {
  // The tangent of the lane keeps the place behind the runner in line with the road, whichever way
  // his body is turned. His own direction serves only when he follows no lane.
  const ITrackLaneFollower* const lane = runner.TrackLaneFollower();
  return lane ? Normalized(lane->Tangent()) : runner.Owner().Forward();
}

void ChaserEnemyBehaviour::OnUpdate() {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  // The test for zero time is needed because the victory branch sets the pose no matter how much
  // time has passed.
  if (!chase_ || !runner || Time::Delta() == 0) return;
  if (mode_ == MovementMode::Arriving || mode_ == MovementMode::Active) Follow(*runner);
  if (mode_ == MovementMode::EnemyVictory) Owner().SetPose(PlaceBehind(*runner), LookRotation(RoadForwardAt(*runner)));
}

// On the ground behind the runner. Over a deep gap, far below the road.
Vec3 ChaserEnemyBehaviour::PlaceBehind(const RunnerPawnExtension& runner) const {
  constexpr float Above = 1, Deepest = 16;  // metres; at the foot of a slope the place lies a little below the road
  const Vec3 place = runner.Position() - RoadForwardAt(runner) * FollowDistance();
  const LayerMask layers = GroundLayer_ ? GroundLayer_->GetCombinedMask() : LayerMasks::Ground;
  // The ray starts 1 metre above the place and is 17 metres long, so it finds ground from 1 metre
  // above the place to 16 metres below it. If it meets none, the result is the lowest point of
  // that range.
  const Hit ground = RayCast(place + Up * Above, -Up, Above + Deepest, layers, Triggers::Ignore);
  return ground.Collider ? ground.Point : place - Up * Deepest;
}

void ChaserEnemyBehaviour::Follow(const RunnerPawnExtension& runner) {
  constexpr float CatchUpRate = 10;  // per second, as a share of the missing way
  constexpr float Aside = 0.1f;  // metres
  constexpr double BetweenLaneChanges = 0.25;  // seconds
  const Vec3 way = PlaceBehind(runner) - Owner().Position();
  const Vec3 flat(way.x, 0, way.z);
  // Each frame covers a share of the missing way: a fifth of it at 0.02 seconds. From 0.1 seconds
  // on, the limit of 1 keeps a slow frame from overshooting the place.
  Owner().SetPosition(Owner().Position() + way * std::min(CatchUpRate * Time::Delta(), 1.f));
  // The height is left out so that the chaser stays upright on slopes. A way of almost no length
  // has no direction, so the old rotation is kept.
  if (Length(flat) > 1e-5f) Owner().SetRotation(LookRotation(Normalized(flat)));

  const float aside = Dot(way, IRunnerGameLifetime::TrackRightAtPawn());
  // Small sideways drift is no lane change. A real one takes several frames to close, and the
  // waiting time keeps the events from being raised in each of them.
  if (std::abs(aside) <= Aside || Time::Now() - lastLaneChange_ < BetweenLaneChanges) return;
  lastLaneChange_ = Time::Now();
  LaneChangeAny();
  aside > 0 ? LaneChangeRight() : LaneChangeLeft();
}

}  // namespace Vantor::Enemies
