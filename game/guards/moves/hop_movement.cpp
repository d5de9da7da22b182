/*
 * Picks a spawn point for a guard and sends the guard there. Update first checks that a hop is
 * wanted and possible, then shows a warning, and after the preparation calls TryHop, which
 * searches again because the runner has moved on since. Other code can call TryHop directly, even
 * with a forced lane. Distances along and across the road are measured on the runner's axes, so an
 * active runner is required. lastHop_ carries the cooldown between hops, and preparesSince_ is set
 * only during a preparation.
 */
#include "game/guards/moves/hop_movement.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/errors/errors.h"
#include "engine/loop/time.h"
#include "game/guards/enemy_body.h"
#include "game/guards/enemy_director.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/building/voxel_metrics.h"

namespace Vantor::Enemies {
namespace {

using VoxelMetrics::LaneWidth;

struct Axes {
  Vec3 Origin, Ahead, Right;
  float Along(Vec3 place) const { return Dot(place - Origin, Ahead); }
  float Aside(Vec3 place) const { return Dot(place - Origin, Right); }
  // Less than a full lane width aside counts as the same lane, so the centre of the neighbouring
  // lane is already outside.
  bool IsSameLane(Vec3 place) const { return std::abs(Aside(place)) < LaneWidth; }
};

Axes AxesOfRunner() {
  const RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  const Vec3 ahead = runner.Owner().Forward();
  return {runner.Position(), ahead, Cross(Up, ahead)};
}

}  // namespace

EnumNames<EnemyHopMovement::LaneChangeMode> NamesOf(EnemyHopMovement::LaneChangeMode) {
  using enum EnemyHopMovement::LaneChangeMode;
  static constexpr std::pair<std::string_view, EnemyHopMovement::LaneChangeMode> names[] = {
      {"None", None}, {"SameLaneAsRunner", SameLaneAsRunner}, {"DifferentLaneFromRunner", DifferentLaneFromRunner}};
  return names;
}

void EnemyHopMovement::Config::Describe(TypeBuilder<Config>& type) {
  type.Field("Mode", &Config::Mode)
      .Field("OwnLaneHoppingEnabled", &Config::OwnLaneHoppingEnabled)
      .Field("CooldownSeconds", &Config::CooldownSeconds)
      .Field("PrepareSeconds", &Config::PrepareSeconds)
      .Field("MinJumpDurationSeconds", &Config::MinJumpDurationSeconds, "JumpDurationSeconds")
      .Field("MinEnabledDistance", &Config::MinEnabledDistance)
      .Field("MaxEnabledDistance", &Config::MaxEnabledDistance)
      .Field("MaxDistanceBackward", &Config::MaxDistanceBackward)
      .Field("MaxDistanceForward", &Config::MaxDistanceForward)
      .Field("DisableAutomaticTimer", &Config::DisableAutomaticTimer)
      .Field("OverrideKnockback", &Config::OverrideKnockback)
      .Field("RequireRunnerAtRest", &Config::RequireRunnerAtRest);
}
// The feature keeps a reference to this config, not a copy, so the config must outlive it.
std::unique_ptr<IEnemyFeature> EnemyHopMovement::Config::MakeFeature() const {
  return std::make_unique<EnemyHopMovement>(*this);
}

void EnemyHopMovement::SetThreatening(bool on) {
  preparesSince_.reset();
  // The exchange is evaluated only when `on` is true, so switching a new guard off doesn't use up
  // its first free hop. Later calls with true restart the cooldown.
  if (on && !std::exchange(isNew_, false)) lastHop_ = Time::Now();  // a guard that has just appeared may hop at once
}

// With PrepareSeconds at 0 one update notes the start and the next one hops, without a warning. If
// the second search fails, lastHop_ stays as it was, so a new preparation can begin on the next
// update.
void EnemyHopMovement::Update() {
  if (preparesSince_) {
    if (Time::Now() - *preparesSince_ < settings_.PrepareSeconds) return;
    preparesSince_.reset();
    TryHop();
  } else if (WantsToHop() && FindPlace({}, EnemyGameplayManager::SecondsToReact)) {
    preparesSince_ = Time::Now();
    if (settings_.PrepareSeconds > 0) owner_->Brain().ShowThatItAttacks();
  }
}

// Decides only whether the guard hops by itself. TryHop doesn't ask it, so a direct call ignores
// the cooldown and the distance range.
bool EnemyHopMovement::WantsToHop() const {
  if (!owner_->Brain().IsThreatening() || settings_.DisableAutomaticTimer) return false;
  if (!settings_.OwnLaneHoppingEnabled && settings_.Mode == LaneChangeMode::None) return false;
  if (Time::Now() - lastHop_ < settings_.CooldownSeconds) return false;
  const Vec3 here = owner_->Owner().Position();
  const float ahead = AxesOfRunner().Along(here);
  if (ahead < settings_.MinEnabledDistance || ahead > settings_.MaxEnabledDistance) return false;
  // Returns before the lane checks, so neither the guard's present lane nor RequireRunnerAtRest
  // holds back a guard with this setting.
  if (settings_.OwnLaneHoppingEnabled) return true;
  const MeleeAttackState attack = IRunnerGameLifetime::ActiveInstancePawn()->GetMeleeAttackState();
  const bool mustWait = settings_.RequireRunnerAtRest && attack == MeleeAttackState::StandingLaneChange;
  return !mustWait && !IsInTargetLane(here);
}

// Gives false for None, although that mode accepts each lane. Callers must therefore handle None
// themselves before they ask.
bool EnemyHopMovement::IsInTargetLane(Vec3 place) const {
  switch (settings_.Mode) {
    case LaneChangeMode::SameLaneAsRunner: return AxesOfRunner().IsSameLane(place);
    case LaneChangeMode::DifferentLaneFromRunner: return !AxesOfRunner().IsSameLane(place);
    default: return false;
  }
}

bool EnemyHopMovement::TryHop(std::optional<RelativeLane> forced) {
  // Reduced by the time in which the guard has already shown its hop.
  const std::shared_ptr<SpawnPoint> place =
      FindPlace(forced, EnemyGameplayManager::SecondsToReact - settings_.PrepareSeconds);
  if (!place) return false;
  Hop(place);
  return true;
}

// Goes through all spawn points and keeps the nearest that fits. A forced lane is counted from the
// guard's own position, while the mode compares with the runner's lane. `nearest` points into the
// director's list, so the shared pointer is copied only once, on return.
std::shared_ptr<SpawnPoint> EnemyHopMovement::FindPlace(std::optional<RelativeLane> forced,
                                                        float secondsToReact) const {
  const auto lane = static_cast<float>(forced.value_or(RelativeLane::SameLane));
  // The enum can hold other values through a cast; 2, for example, would mean a lane that isn't
  // next to the guard.
  if (std::abs(lane) > 1) throw OutOfRange("There is no such lane", "lane");
  const EnemyDirector& director = *EnemyDirector::Current();
  const Axes runner = AxesOfRunner();
  const Vec3 here = owner_->Owner().Position();
  const Axes own{here, runner.Ahead, runner.Right};
  const Axes wished{here + runner.Right * (LaneWidth * lane), runner.Ahead, runner.Right};

  const std::shared_ptr<SpawnPoint>* nearest = nullptr;
  for (const std::shared_ptr<SpawnPoint>& point : director.GetAllSpawnPoints()) {
    const float along = own.Along(point->Position);
    // The axis points away from the runner, so a hop towards him has a negative value. With 20 m
    // forward and 5 m backward, points from -20 to 5 are in reach.
    if (along < -settings_.MaxDistanceForward || along > settings_.MaxDistanceBackward) continue;
    if (std::abs(own.Aside(point->Position)) > 3 * LaneWidth) continue;
    // A forced lane replaces the comparison with the runner's lane. In the mode
    // DifferentLaneFromRunner no point fits a forced lane, so such a call finds nothing.
    const bool fits =
        forced ? settings_.Mode != LaneChangeMode::DifferentLaneFromRunner && wished.IsSameLane(point->Position)
               : settings_.Mode == LaneChangeMode::None || IsInTargetLane(point->Position);
    if (!fits || !director.LeavesTimeToReact(*point, secondsToReact, owner_->Brain().SpawnPoint().get())) continue;
    if (!nearest || Distance(point->Position, here) < Distance((*nearest)->Position, here)) nearest = &point;
  }
  return nearest ? *nearest : nullptr;
}

// The duration grows with the distance. With a shortest hop of 0.3 s and a SlowKnockbackDuration
// of 1.1 s, a hop of 45 m is half of LongHop and takes 0.7 s. The point must not be null.
void EnemyHopMovement::Hop(const std::shared_ptr<SpawnPoint>& point) {
  lastHop_ = Time::Now();
  constexpr float LongHop = 90;  // metres; longer hops take no more time
  const float share = std::min(Distance(point->Position, owner_->Owner().Position()) / LongHop, 1.f);
  const float least = settings_.MinJumpDurationSeconds > 0 ? settings_.MinJumpDurationSeconds : 0.3f;
  const float seconds = Lerp(least, owner_->Config().SlowKnockbackDuration, share);
  owner_->Brain().JumpToSpawnPoint(point, {.Reason = EnemyJumpReason::Hop, .Duration = seconds});
}

// Takes the first match in the director's order, not the nearest. For a distance of 30 and a
// MaxDistanceBackward of 20, points from 30 to 50 m ahead of the runner qualify.
std::shared_ptr<SpawnPoint> EnemyHopMovement::FindPointAheadOfRunner(float distance) const {
  const Axes runner = AxesOfRunner();
  for (const std::shared_ptr<SpawnPoint>& point : EnemyDirector::Current()->GetAllSpawnPoints()) {
    const float along = runner.Along(point->Position);
    if (along < distance || along > distance + settings_.MaxDistanceBackward) continue;
    if (settings_.Mode == LaneChangeMode::None || IsInTargetLane(point->Position)) return point;
  }
  return nullptr;
}

}  // namespace Vantor::Enemies
