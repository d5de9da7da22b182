/*
 * Lets a guard charge along the road, breaking obstacles and ramming other guards. Update leads it
 * from Waiting through Preparing to Running, and Run then looks ahead, moves, and deals with what
 * it meets at the new position. A blocked way ends in Stopped, and SetThreatening(true) makes it
 * wait for a new start. The movement itself, including falls, lies in mover_, which keeps its
 * falling speed between updates.
 */
#include "game/guards/moves/rush_movement.h"

#include <algorithm>
#include <cmath>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "game/guards/enemy_body.h"
#include "game/guards/guards_in_box.h"
#include "game/guards/moves/hop_movement.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/strikes/destroy_obstacle_helper.h"

namespace Vantor::Enemies {

EnumNames<EnemyRushMovement::CannotContinueBehaviour> NamesOf(EnemyRushMovement::CannotContinueBehaviour) {
  using enum EnemyRushMovement::CannotContinueBehaviour;
  static constexpr std::pair<std::string_view, EnemyRushMovement::CannotContinueBehaviour> names[] = {
      {"Stop", Stop}, {"Knockback", Knockback}, {"Die", Die}, {"LaneChange", LaneChange}};
  return names;
}

void EnemyRushMovement::Config::Describe(TypeBuilder<Config>& type) {
  type.Field("Speed", &Config::Speed)
      .Field("DelayBeforeMovement", &Config::DelayBeforeMovement)
      .Field("StartDistance", &Config::StartDistance)
      .Field("BreaksObstacles", &Config::BreaksObstacles)
      .Field("DamageToOtherEnemies", &Config::DamageToOtherEnemies)
      .Field("ObstacleBreakZoneExtents", &Config::ObstacleBreakZoneExtents, "ObstacleBreakZone")
      .Field("ObstacleBreakZoneOffsetLocal", &Config::ObstacleBreakZoneOffsetLocal)
      .Field("OtherEnemyBumpZoneExtent", &Config::OtherEnemyBumpZoneExtent)
      .Field("OtherEnemyBumpZoneOffsetLocal", &Config::OtherEnemyBumpZoneOffsetLocal)
      .Field("IfCannotContinue", &Config::IfCannotContinue)
      .Field("MaxRampSlope", &Config::MaxRampSlope)
      .Field("MaxDropDistance", &Config::MaxDropDistance)
      .Field("GravityScale", &Config::GravityScale)
      .Field("IgnorePlayerDirection", &Config::IgnorePlayerDirection);
}
std::unique_ptr<IEnemyFeature> EnemyRushMovement::Config::MakeFeature() const {
  return std::make_unique<EnemyRushMovement>(*this);
}

// The limits are copied into mover_ once, so a later change of these settings doesn't reach it.
EnemyRushMovement::EnemyRushMovement(const Config& settings) : settings_(settings) {
  mover_.Speed = settings.Speed;
  mover_.GravityScale = settings.GravityScale;
  mover_.SteepestSlope = settings.MaxRampSlope;
  mover_.MaxDropDistance = settings.MaxDropDistance;
}

void EnemyRushMovement::SetThreatening(bool on) {
  state_ = on ? State::Waiting : State::Stopped;
  // Clears the fall of an earlier rush, which would otherwise count towards IsLost in the next
  // one.
  mover_.Land();
}

void EnemyRushMovement::Update() {
  // Checked in each state, so a guard that no longer faces along the road pauses without losing
  // its state. The preparation time goes on meanwhile, as it is measured from a fixed start.
  if (state_ == State::Stopped || !CanRush()) return;
  if (state_ == State::Waiting) {
    // Even with a delay of 0 the guard starts to run only on the next update.
    if (owner_->Brain().LeavesTimeToReact(settings_.DelayBeforeMovement, settings_.Speed)) Prepare();
    return;
  }
  if (state_ == State::Preparing) {
    if (Time::Now() - preparesSince_ < settings_.DelayBeforeMovement) return;
    state_ = State::Running;
    owner_->ShowSpeed(settings_.Speed);
  }
  Run();
}

bool EnemyRushMovement::CanRush() const {
  const RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  const SceneObject& guard = owner_->Owner();
  // Applies only while waiting: once the guard has begun, a growing distance to the runner doesn't
  // stop it.
  if (state_ == State::Waiting && runner.DistanceAhead(guard.Position()) > settings_.StartDistance) return false;
  // The absolute value accepts guards that face the runner as well as those that face away from
  // him. 0.9 allows a deviation of about 25 degrees.
  return settings_.IgnorePlayerDirection || std::abs(Dot(guard.Forward(), runner.Owner().Forward())) >= 0.9f;
}

void EnemyRushMovement::Prepare() {
  state_ = State::Preparing;
  preparesSince_ = Time::Now();
  owner_->Brain().LinkSpawnPoint(nullptr);  // frees the place for other guards
  if (settings_.DelayBeforeMovement <= 0) return;
  owner_->Brain().ShowThatItAttacks();
}

// Looks before it moves, so a blocked guard stays where it is. A guard that is lost after the move
// gives up at once and neither breaks nor rams anything more.
void EnemyRushMovement::Run() {
  SceneObject& guard = owner_->Owner();
  const RoadMover::View ahead = mover_.LookAhead(guard);
  if (ahead.IsBlocked) return HandleStopCondition();
  mover_.Move(guard, ahead, Time::Delta());
  if (mover_.IsLost()) return owner_->Brain().GiveUp(EnemyDamagedReason::EndOfMovement);
  if (settings_.BreaksObstacles) {
    const BoxAround zone{settings_.ObstacleBreakZoneOffsetLocal, settings_.ObstacleBreakZoneExtents};
    DestroyObstacleHelper::DestroyObstaclesInZone(zone.Of(guard), false);
  }
  Ram();
}

bool EnemyRushMovement::CanBumpOther(const EnemyBody& other) const {
  if (!other.Brain().IsThreatening()) return false;
  const auto* const rush = other.TryGetFeature<EnemyRushMovement>();
  // Between two running guards only the faster one bumps: 10 m/s rams 8 m/s, but not the other way
  // round, and at equal speed neither does. Guards that aren't running can be bumped at any speed.
  return !rush || rush->state_ != State::Running || rush->Speed() < Speed();
}

// Compares the front values of this guard with the back values of each guard in the zone. The list
// is collected before the first bump and leaves out the guard itself.
void EnemyRushMovement::Ram() {
  const BoxAround zone{settings_.OtherEnemyBumpZoneOffsetLocal, settings_.OtherEnemyBumpZoneExtent};
  GuardsInBox others(zone.Of(owner_->Owner()), owner_);
  const auto& own = owner_->Config().BumpSettings;
  bool hasRammed = false;
  for (EnemyBody* const other : others) {
    if (!CanBumpOther(*other)) continue;
    hasRammed = true;
    const auto& theirs = other->Config().BumpSettings;
    const EnemyBrain::BumpStrength front{own.FrontPower, own.FrontAttackDamageAmount};
    const EnemyBrain::BumpStrength back{theirs.BackPower, theirs.BackWinsDamageAmount};
    // A false result ends the round, so the remaining guards in the zone aren't bumped in this
    // update.
    if (!owner_->Brain().BumpInto(other->Brain(), front, back)) break;
  }
  // Played once, however many guards were hit, and also when the first bump ended the loop.
  if (hasRammed) owner_->Brain().PlayCollisionFX();
}

void EnemyRushMovement::HandleStopCondition() {
  // Set before the reactions below, so that a state which they may set in turn isn't overwritten.
  state_ = State::Stopped;
  owner_->ShowSpeed(0);
  switch (settings_.IfCannotContinue) {
    case CannotContinueBehaviour::Stop: return;
    case CannotContinueBehaviour::Knockback:
      return owner_->Brain().DoKnockback({}, false, {.Reason = EnemyJumpReason::Environment});
    case CannotContinueBehaviour::Die: return owner_->Brain().GiveUp(EnemyDamagedReason::EndOfMovement);
    case CannotContinueBehaviour::LaneChange: break;
  }
  auto* const hops = owner_->TryGetFeature<EnemyHopMovement>();
  if (!hops) return LogError("Lane change requires 'EnemyHopMovement' feature", owner_);
  using enum EnemyHopMovement::RelativeLane;
  // Tries the right lane only if the left one offers no place. If both fail, the guard stays
  // stopped until SetThreatening(true). That is certain if the hop mode is
  // DifferentLaneFromRunner, since FindPlace accepts no forced lane there.
  if (!hops->TryHop(LeftLane)) hops->TryHop(RightLane);
}

}  // namespace Vantor::Enemies
