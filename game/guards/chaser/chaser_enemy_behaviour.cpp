#include "game/guards/chaser/chaser_enemy_behaviour.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <utility>

#include "engine/loop/time.h"
#include "engine/physics/queries.h"
#include "framework/events/game_event_system.h"
#include "game/game_events.h"
#include "game/guards/chaser/chaser_gameplay_manager.h"
#include "game/layer_masks.h"
#include "game/raise_safely.h"
#include "game/runner/camera/runner_camera_controller.h"
#include "game/runner/events/look_back_event_data.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Enemies {
namespace {

Vec3 RoadForwardAt(const RunnerPawnExtension& runner) {
  const ITrackLaneFollower* const lane = runner.TrackLaneFollower();
  return lane ? Normalized(lane->Tangent()) : runner.Owner().Forward();
}

Vec3 Flat(Vec3 way) { return {way.x, 0, way.z}; }

// Metres behind the runner; outside of the picture, so the chaser appears and vanishes there.
constexpr float FromBehind = 14;
constexpr float LastLeap = 2;  // speed in m/s at which the chaser leaps at the runner once more before it falls back

std::optional<float> HeightOfRoad(Vec3 place, float above, float below) {
  const Hit road = RayCast(place + Up * above, -Up, above + below, LayerMasks::Ground, Triggers::Ignore);
  return road.Collider ? std::optional(road.Point.y) : std::nullopt;
}

std::vector<Vec3> StraightWay(const RunnerPawnExtension& runner) {
  return {runner.Position(), runner.Position() - RoadForwardAt(runner) * FromBehind};
}

}  // namespace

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
      .Field("Victory", &ChaserEnemyBehaviour::Victory)
      .Operation("TriggerLookBack", &ChaserEnemyBehaviour::TriggerLookBack);
}

void ChaserEnemyBehaviour::TriggerLookBack() {
  GameEventSystem::Report(GameEvents::RunnerLookBack, LookBackEventData(side_ > 0));
}

void ChaserEnemyBehaviour::SetTrigger(std::string_view trigger) {
  if (animator_) animator_->SetTrigger(trigger);
}

void ChaserEnemyBehaviour::ChangeMode(MovementMode mode) {
  const MovementMode before = std::exchange(mode_, mode);
  if (before == mode) return;
  if (before == MovementMode::Arriving) RaiseSafely(*this, EndArriving);
  if (before == MovementMode::Active) RaiseSafely(*this, EndActive);
  if (before == MovementMode::Departing) RaiseSafely(*this, EndDeparting);
  if (mode == MovementMode::Active) RaiseSafely(*this, StartActive);
}

void ChaserEnemyBehaviour::BeginChase(const ChaserGameplayManager& chase) {
  animator_ = Owner().FindInChildren<Animator>();
  glanceLayer_ = animator_ ? animator_->LayerIndex("GlanceLayer") : -1;
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if ((IsChasing() && chase_) || !runner) return;
  chase_ = &chase;
  if (mode_ != MovementMode::Departing) {
    way_ = StraightWay(*runner);
    behind_ = FromBehind;
    height_ = roadHeight_ = runner->CurrentElevation;
  }
  ChangeMode(MovementMode::Arriving);
  side_ = SideWithRoom(runner->Position());  // TriggerLookBack makes the runner look back to this side
  SetCameraPreset("Chase");
  SetTrigger("RunStart");
  RaiseSafely(*this, std::exchange(hasChased_, true) ? StartArriving : BeginStartOfRun);
}

void ChaserEnemyBehaviour::Retreat() {
  if (!IsChasing()) return;
  ChangeMode(MovementMode::Departing);
  fallsBack_ = -LastLeap;
  ComeCloser();
  SetTrigger("Alert");
  SetCameraPreset("");
  RaiseSafely(*this, StartDeparting);
  StopChase();
}

// The chaser would stand in coins and gifts beside the fallen runner.
static void ClearPlaceBeside(const RunnerPawnExtension& runner) {
  constexpr float Around = 5;  // metres
  std::array<ColliderRef, 64> found;
  for (const ColliderRef& gift : OverlapSphere(runner.Center(), Around, found, LayerMasks::Pickups))
    gift->Owner().SetActive(false);
}

void ChaserEnemyBehaviour::HandlePlayerDeath() {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  ChangeMode(MovementMode::EnemyVictory);
  farEdge_ = FarEdge();
  leapsFrom_ = Owner().Position();
  side_ = SideWithRoom(farEdge_ || !runner ? leapsFrom_ : runner->Position());
  ComeCloser();
  SetCameraPreset("");
  if (side_ > 0 && !farEdge_) MakeRoomInPicture();
  SetTrigger(farEdge_ ? "Leap" : "Victory");
  Victory();
}

// Without this the camera of a runner on an outer lane looks at the middle of the road, where the chaser stands.
void ChaserEnemyBehaviour::MakeRoomInPicture() {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  const bool isInMiddle = runner && glm::length(Flat(runner->Motor().GetRelativeCenterLaneOffset())) < 1;
  auto* const camera = RunnerCameraController::ActiveInstance();
  if (camera && isInMiddle) camera->TransitionToDifferentCamera("Caught", true);
}

void ChaserEnemyBehaviour::HideInstant() {
  ChangeMode(MovementMode::Idle);
  Owner().SetPosition({0, -10000, 0});
  SetCameraPreset("");
  SetTrigger("ResetVictory");
}

void ChaserEnemyBehaviour::HandleDangerLevelChange(int change, int level, bool heartWasLost) {
  OnDangerLevelChange(level);
  const bool rages = IsChasing() && chase_ && level >= chase_->Stats().RageModeDangerLevel;
  if (std::exchange(isRaging_, rages) != rages) {
    if (animator_) animator_->SetFloat("Rage", rages ? 1.f : 0.f);
    rages ? BeginRageMode() : EndRageMode();
  }
  if (change <= 0 || !IsChasing()) return;
  ComeCloser();
  SetTrigger("Alert");
  Alert();
  if (!heartWasLost) AlertWithoutStumble();
}

void ChaserEnemyBehaviour::SetCameraPreset(std::string_view preset) {
  if (auto* const camera = RunnerCameraController::ActiveInstance()) camera->SetMainCamera(preset);
}

void ChaserEnemyBehaviour::ComeCloser() {
  lungedAt_ = Time::Now();
  if (animator_) animator_->Play(side_ > 0 ? "GlanceLeft" : "GlanceRight", glanceLayer_);
}

float ChaserEnemyBehaviour::Closeness() const {
  constexpr float Seconds = 1.8f;  // the chaser stays at the nearest point for half of this time
  const float share = std::min(static_cast<float>(Time::Now() - lungedAt_) / Seconds, 1.f);
  return std::min(1.4f * std::sin(Pi * share), 1.f);
}

// Returns 1 if there is road to the right of `from`, -1 if only to its left, and 0 if the road has a single lane.
float ChaserEnemyBehaviour::SideWithRoom(Vec3 from) {
  constexpr float Beside = 2.1f;  // metres
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!runner) return 0;
  for (const float side : {1.f, -1.f}) {
    Vec3 place = from + Cross(Up, RoadForwardAt(*runner)) * (side * Beside);
    place.y = runner->CurrentElevation;
    if (HeightOfRoad(place, 3, 1)) return side;
  }
  return 0;
}

// Returns the far edge of the gap that the runner fell into; nothing if he lies on the road or no road follows.
std::optional<Vec3> ChaserEnemyBehaviour::FarEdge() const {
  constexpr float Longest = 12, Inside = 1;  // metres
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!runner) return std::nullopt;
  const Vec3 ahead = RoadForwardAt(*runner);
  Vec3 place = runner->Position();
  place.y = roadHeight_;
  for (float metres = 0; metres < Longest; metres += 0.5f) {
    const std::optional<float> road = HeightOfRoad(place + ahead * metres, 3, 3);
    if (!road) continue;
    if (metres == 0) return std::nullopt;
    place += ahead * (metres + Inside);
    place.y = *road;
    return place;
  }
  return std::nullopt;
}

// ---- on the runner's heels ----

void ChaserEnemyBehaviour::RememberWay(const RunnerPawnExtension& runner) {
  constexpr float Step = 0.5f;  // metres
  constexpr std::size_t Most = 64;
  const Vec3 place = runner.Position();
  if (Distance(place, way_[0]) > FromBehind) way_ = StraightWay(runner);  // the runner was teleported
  way_[0] = place;
  if (Length(Flat(place - way_[1])) > Step) way_.insert(way_.begin(), place);
  if (way_.size() > Most) way_.pop_back();
}

Vec3 ChaserEnemyBehaviour::OnWay(float metresBehind) const {
  for (std::size_t i = 1; i < way_.size(); ++i) {
    const float length = Length(Flat(way_[i] - way_[i - 1]));
    if (metresBehind < length) return Lerp(way_[i - 1], way_[i], metresBehind / length);
    metresBehind -= length;
  }
  return way_.back();
}

void ChaserEnemyBehaviour::OnUpdate() {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  const float seconds = Time::Delta();
  if (mode_ == MovementMode::Idle || !chase_ || !runner || seconds == 0) return;
  if (mode_ == MovementMode::EnemyVictory) {
    StandByTheFallen(*runner, seconds);
  } else {
    RememberWay(*runner);
    KeepDistance(*runner, seconds);
    Follow(*runner, seconds);
    if (behind_ > FromBehind) HideInstant();
  }
  const float glances = IsChasing() ? 0 : std::abs(side_) * Closeness();
  if (animator_) animator_->SetLayerWeight(glanceLayer_, glances);
}

// The chaser comes a little nearer with each new level of danger, and falls back while the last level fades. Its head
// always stays behind the runner's heels, and farther back while he slides, as it would hide his legs from the camera.
void ChaserEnemyBehaviour::KeepDistance(const RunnerPawnExtension& runner, float seconds) {
  constexpr float CloserInLunge = 0.5f, FartherWhenTired = 0.9f, FartherFromSlider = 1.2f;  // metres
  constexpr float CatchUpRate = 4;  // per second, as a share of the missing distance
  constexpr float FallBackAcceleration = 7;  // m/s²
  if (mode_ == MovementMode::Departing) {
    fallsBack_ += FallBackAcceleration * seconds;
    behind_ += fallsBack_ * seconds;
    return;
  }
  const float tired = 1 - std::min(chase_->DangerLeft(), 1.f);
  const float forSlide = runner.IsSliding() ? FartherFromSlider : 0;
  const float wanted =
      chase_->Stats().FollowDistance + FartherWhenTired * tired + forSlide - CloserInLunge * Closeness();
  behind_ = std::lerp(behind_, wanted, std::min(CatchUpRate * seconds, 1.f));
}

// Follows the runner's own path, which is free of obstacles, guards and walls.
void ChaserEnemyBehaviour::Follow(const RunnerPawnExtension& runner, float seconds) {
  constexpr float CatchUpRate = 10;  // per second, as a share of the missing height
  constexpr float TurnRate = 6;  // per second, as a share of the missing turn; faster, the chaser would jerk at corners
  constexpr float Deepest = 16;  // metres
  constexpr float HighestLeap = 0.8f;  // metres; a higher leap over a gap would hide the runner
  Vec3 place = OnWay(behind_);
  const Vec3 toRunner = Normalized(Flat(runner.Position() - place));
  const std::optional<float> road = HeightOfRoad(place, 1, Deepest);
  const bool runnerFalls = runner.Position().y < roadHeight_ - 0.3f && !HeightOfRoad(runner.Position(), 1, Deepest);
  if (!road && runnerFalls) return;  // the chaser stops at the edge of the gap, from where it can leap over it
  if (road) roadHeight_ = *road;
  const float height = road ? *road : std::min(place.y, roadHeight_ + HighestLeap);
  height_ = std::lerp(height_, height, std::min(CatchUpRate * seconds, 1.f));
  place.y = height_;
  const Vec3 ahead = RoadForwardAt(runner);
  const Quat looks = LookRotation(Normalized(Flat(ahead * 2.0f + toRunner)));
  Owner().SetPose(place, Slerp(Owner().Rotation(), looks, std::min(TurnRate * seconds, 1.f)));

  const float sideways = Dot(toRunner, Cross(Up, ahead));
  if (std::abs(sideways) < 0.3f || Time::Now() - lastLaneChange_ < 0.25) return;
  lastLaneChange_ = Time::Now();
  SetTrigger(sideways > 0 ? "LaneChangeRight" : "LaneChangeLeft");
  LaneChangeAny();
  sideways > 0 ? LaneChangeRight() : LaneChangeLeft();
}

// Places the chaser where the camera shows it together with the runner: beside him, or at the far edge of his gap.
void ChaserEnemyBehaviour::StandByTheFallen(const RunnerPawnExtension& runner, float seconds) {
  constexpr float RunSeconds = 0.4f;
  ClearPlaceBeside(runner);  // in each frame, since a runner who dies in a jump flies on for metres
  if (farEdge_) return LeapToFarEdge(runner);
  float share = std::min(10 * seconds, 1.f);
  const float left = RunSeconds - static_cast<float>(Time::Now() - lungedAt_);
  if (left > seconds) share = seconds / left;  // keeps an even speed, even if the runner tumbles on
  const Vec3 ahead = RoadForwardAt(runner), aside = Cross(Up, ahead) * side_;
  Vec3 place = runner.Position() + (side_ == 0 ? ahead * -3.7f : aside * 1.6f + ahead * 0.9f);
  place.y = runner.CurrentElevation;
  const Quat looks = LookRotation(ahead - aside * 0.8f);
  Owner().SetPose(Lerp(Owner().Position(), place, share), Slerp(Owner().Rotation(), looks, share));
}

// Leaps past the runner, whom it would hide from the camera, and turns in the air to look down at him.
void ChaserEnemyBehaviour::LeapToFarEdge(const RunnerPawnExtension& runner) {
  constexpr float CrouchSeconds = 0.2f, LeapSeconds = 0.5f;  // as in the clip "leap"
  constexpr float LeapHeight = 2.2f, Aside = 2.4f;  // metres
  const float since = static_cast<float>(Time::Now() - lungedAt_);
  const float leapt = std::clamp((since - CrouchSeconds) / LeapSeconds, 0.f, 1.f);
  const float moved = std::min(since / (CrouchSeconds + LeapSeconds), 1.f);  // it steps aside while it crouches
  const Vec3 ahead = RoadForwardAt(runner);
  const Vec3 arc = Up * (LeapHeight * std::sin(Pi * leapt)) + Cross(Up, ahead) * (side_ * Aside * std::sin(Pi * moved));
  const float turned = 90 * (1 - std::cos(Pi * leapt * leapt));  // degrees
  Owner().SetPose(Lerp(leapsFrom_, *farEdge_, leapt) + arc, AngleAxis(turned, Up) * LookRotation(ahead));
}

}  // namespace Vantor::Enemies
