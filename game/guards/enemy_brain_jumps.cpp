// Jumps of guards: landing points, knockback, and collisions with other guards.
#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "engine/loop/time.h"
#include "game/guards/enemy_body.h"
#include "game/guards/enemy_brain.h"
#include "game/guards/enemy_director.h"
#include "game/guards/guards_in_box.h"
#include "game/guards/moves/hop_movement.h"
#include "game/guards/moves/jump_arc.h"
#include "game/guards/moves/road_probe.h"
#include "game/layer_masks.h"
#include "game/raise_safely.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/strikes/destroy_obstacle_helper.h"
#include "game/track/building/voxel_metrics.h"

namespace Vantor::Enemies {
namespace {

using VoxelMetrics::LaneWidth;

Damage Bump(float amount) {
  return std::move(Damage(amount, {DamageTags::KnockbackTag}).WithExtensionData(EnemyDamagedReason::OtherEnemy));
}

}  // namespace

// ---- targets ----

std::shared_ptr<SpawnPoint> EnemyBrain::FindLandingPoint(float minimumDistance, bool sameLane, Vec3 sideways) const {
  // Finds a free place at least minimumDistance ahead of the runner, measured from the guard's
  // lane plus the sideways offset. Returns null if the guard cannot jump now, if there is no
  // active runner, or if no place fits.
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  const bool canJump = SurvivedHit() && (IsThreatening() || mode_ == MovementMode::Approaching);
  if (!canJump || !runner) return nullptr;

  // A hop feature that overrides knockback is asked first, without regard to sameLane or sideways.
  // If it finds nothing, the usual search follows.
  const auto* const hops = body_->TryGetFeature<EnemyHopMovement>();
  if (hops && hops->Settings().OverrideKnockback) {
    if (auto point = hops->FindPointAheadOfRunner(minimumDistance)) return point;
  }
  const Vec3 ahead = runner->Owner().Forward(), here = Owner().Position();
  // Only the distance along the road is taken from the runner; the guard keeps its own lane and
  // height. If the runner is 10 m past the guard and minimumDistance is 40, the search starts 50 m
  // from the guard.
  const Vec3 besideTheRunner = here + ahead * Dot(runner->Position() - here, ahead);
  const Vec3 from = besideTheRunner + ahead * minimumDistance + sideways;
  const EnemyGameplaySettings& settings = EnemyDirector::Current()->Settings();
  // Builds a fresh search for each try, so the lane requirement of the first does not carry over
  // to the second.
  const auto search = [&](float farthest) {
    return SpawnPointSearch(from).AddVacancyRequirement().AddHeightRequirement(3).AddDistanceRequirement(farthest);
  };
  // The same lane is a preference: if it has no place, the search below accepts other lanes, with
  // its own distance limit.
  if (sameLane) {
    auto inLane = search(settings.MaxKnockbackDistancePastSameLaneTarget).AddSameLaneRequirement();
    if (auto point = inLane.AddTimeToReactRequirement(spawnPoint_.get()).GetNearest()) return point;
  }
  return search(settings.MaxKnockbackDistance).AddTimeToReactRequirement(spawnPoint_.get()).GetNearest();
}

// Returns a jump at the nearest guard or obstacle ahead that faces the same way, if the guard's settings ask for this.
std::optional<EnemyJumpContext> EnemyBrain::SeekTargetToBump(Vec3 sideways, float range) const {
  const EnemyConfig& kind = body_->Config();
  const EnemyConfig::SurviveHitSettings& seeks = kind.SurvivedHitSettings;
  const Vec3 here = Owner().Position(), ahead = IRunnerGameLifetime::TrackForwardAtPawn();
  const auto nearest = static_cast<float>(seeks.MinSeekDistance), farthest = static_cast<float>(seeks.MaxSeekDistance);
  // The extra half lane takes in the full width of the outermost lane: a range of 1 gives 1.5 lane
  // widths to each side, and 0 still covers the guard's own lane.
  const float aside = (static_cast<float>(seeks.SeekCrossLaneRange) + 0.5f) * LaneWidth;
  SceneObject* target = nullptr;
  // Starts as the search limit and shrinks to the best candidate so far. With candidates at 25, 12
  // and 18 m, the first two are taken in turn and the third is refused. A positive range replaces
  // MaxSeekDistance and may exceed it.
  float distance = range > 0 ? range : farthest;
  const auto consider = [&](SceneObject& object, Vec3 from, float facesTheSameWay) {
    const Vec3 way = object.Position() - from;
    const float along = Dot(way, ahead);
    // The facing value is the dot product of two forward vectors; 0.75 allows them to differ by
    // about 41 degrees.
    if (facesTheSameWay < 0.75f || along < nearest || along > distance) return;
    if (std::abs(way.y) > static_cast<float>(seeks.MaxSeekHeightChange)) return;
    if (std::abs(Dot(way, Owner().Right())) > aside) return;
    target = &object;
    distance = along;
  };

  if (seeks.KnockbackSeekOtherEnemies) {
    for (const Ref<EnemyBody>& other : EnemyDirector::Current()->ListAllEnemies()) {
      const MovementMode mode = other->Brain().MoveMode();
      // The comparison relies on the order of MovementMode: Hiding and the modes declared before
      // it cannot be targets, so the position of a new mode matters.
      if (other == body_ || mode <= MovementMode::Hiding || mode == MovementMode::Defeated) continue;
      consider(other->Owner(), here + sideways, Dot(Owner().Forward(), other->Owner().Forward()));
    }
  }
  if (seeks.KnockbackSeekObstacles) {
    // Guards face the runner, so the road ahead of the runner lies behind their backs and the box
    // is moved against Forward. With the default distances 0 and 40, half is 20 and the box
    // reaches from the guard to 40 m behind it.
    const float half = (farthest - nearest) / 2;
    const Vec3 extents(static_cast<float>(seeks.SeekCrossLaneRange) * LaneWidth / 2, 1.5f, half);
    std::array<ColliderRef, 64> found;
    const Vec3 middle = here - Owner().Forward() * half;
    for (const ColliderRef& collider : OverlapBox(middle, extents, Owner().Rotation(), found, LayerMasks::Obstacles)) {
      auto* const obstacle = collider->Owner().Find<Obstacle>();
      if (!obstacle || !DestroyObstacleHelper::IsDestructibleObstacle(*obstacle)) continue;
      // The absolute value lets obstacles count that face either way along the road.
      consider(obstacle->Owner(), here, std::abs(Dot(Owner().Forward(), obstacle->Owner().Forward())));
    }
  }
  if (!target) return {};
  // Farther targets take longer: with MaxSeekDistance 40 and the default durations, a target 20 m
  // away gives a share of 0.5 and a jump of 0.65 seconds. The clamp matters when a larger range
  // has let in a target beyond MaxSeekDistance.
  const float share = std::clamp(Distance(target->Position(), Owner().Position()) / farthest, 0.f, 1.f);
  return EnemyJumpContext{
      .Reason = EnemyJumpReason::Seek,
      .Duration = Lerp(kind.FastHopDuration, kind.SlowKnockbackDuration, share),
      .Target = {.Transform = target, .Position = target->Position(), .Rotation = LookRotation(ahead)}};
}

// Without a distance, the one for passing the runner applies. If no landing place is found the
// guard stays where it is, unlike in KnockbackOnSurvivedHit, where it gives up.
void EnemyBrain::DoKnockback(std::optional<float> distance, bool sameLane, EnemyJumpContext context) {
  const auto usual = static_cast<float>(body_->Config().PassSettings.KnockbackDistance);
  const float metres = context.OriginalKnockbackDistance = distance.value_or(usual);
  JumpToSpawnPoint(FindLandingPoint(metres, sameLane), std::move(context));
}

// Prefers a target to bump over an empty landing place, and gives up if it finds neither.
void EnemyBrain::KnockbackOnSurvivedHit(Damage damage, Vec3 sideways) {
  const EnemyConfig::SurviveHitSettings& survived = body_->Config().SurvivedHitSettings;
  if (!survived.KnockbackOnHit) return;
  if (auto target = SeekTargetToBump(sideways, 0)) return Jump(*target);
  const auto distance = static_cast<float>(survived.KnockbackDistance);
  const auto point = FindLandingPoint(distance, true, sideways);
  if (!point) return GiveUp(EnemyDamagedReason::NoJumpAvailable);
  // Searches again as far as the landing place, which can lie beyond MaxSeekDistance. If that is
  // 40 and the place is 55 m away, a guard at 50 m is now hit instead of flown over.
  if (auto target = SeekTargetToBump(sideways, Distance(point->Position, Owner().Position()))) return Jump(*target);
  JumpToSpawnPoint(point, {.Reason = EnemyJumpReason::HitByPlayerAttack,
                           .LastDamage = std::move(damage),
                           .OriginalKnockbackDistance = distance});
}

void EnemyBrain::JumpToSpawnPoint(const std::shared_ptr<Enemies::SpawnPoint>& point, EnemyJumpContext context) {
  if (!point) return;
  context.UseSpawnPoint(point);
  JumpToSpawnPoint(context);
}

void EnemyBrain::JumpToSpawnPoint(const EnemyJumpContext& context) {
  // Checked before the place is linked, so a refused jump leaves the guard's current place as it
  // was.
  const bool canJump = mode_ != MovementMode::Knockback && mode_ != MovementMode::Defeated && hitPoints_ > 0;
  if (!context.Target.SpawnPoint || !canJump) return;
  LinkSpawnPoint(context.Target.SpawnPoint);
  Jump(context);
}

// ---- jumping ----

void EnemyBrain::Jump(const EnemyJumpContext& context) {
  if (mode_ == MovementMode::Knockback) return;
  Owner().SetLocalScale(Vec3(1));
  // Set before the routine starts, so that further calls of Jump are refused until Land changes
  // the mode again.
  ChangeMode(MovementMode::Knockback);
  if (context.Reason != EnemyJumpReason::Hop) secondsInSight_ = 0;
  StartRoutine(PlayJumpAnimationOverTime(context));
  RaiseSafely(*body_, body_->KnockedBackFeedback);
}

// Takes the context by value because the routine runs on over later frames, when the caller's
// object may be gone.
Routine EnemyBrain::PlayJumpAnimationOverTime(EnemyJumpContext context) {
  context.Reason == EnemyJumpReason::Hop ? body_->PlayHopAnim() : body_->PlayJumpBackAnim();
  body_->StopHurting();
  const Vec3 start = Owner().Position();
  const Quat facing = Owner().Rotation(), towardsTheRunner = AngleAxis(180, Up) * context.Target.Rotation;
  const float seconds = context.Duration > 0 ? context.Duration : body_->Config().SlowKnockbackDuration;
  Vec3 end = context.Target.Position;
  const double since = Time::Now();
  // The share comes from the clock, not from a count of frames. In a jump of 0.75 seconds, t is
  // 0.4 after 0.3 seconds, and the turn, which uses t squared, has done 0.16 of its way.
  for (float t = 0; t < 1; t = static_cast<float>(Time::Now() - since) / seconds) {
    // Read anew each frame, so that the jump follows a moving target.
    if (context.Target.Transform) end = context.Target.Transform->Position();
    end = RoadProbe::OnLane(end);
    Owner().SetPosition(JumpArc(start, end, t, seconds));
    Owner().SetRotation(Lerp(facing, towardsTheRunner, t * t));
    co_await NextFrame();
  }
  if (context.Target.Transform) {  // the target may have stood on something that is gone
    end.y = RoadProbe::FloorBelow(end + Up, 11).value_or(end.y);
  }
  // The last frame of the loop may fall short of the end, so the exact pose is set before Land
  // looks for guards around it.
  Owner().SetPose(end, towardsTheRunner);
  Land();
}

void EnemyBrain::Land() {
  hasShown_ = wasPassed_ = false;
  DestroyObstaclesAroundSpawn();
  // Must come before the bumps: a guard that loses one has to jump away at once, and both Jump and
  // JumpToSpawnPoint refuse while the mode is Knockback.
  ChangeMode(MovementMode::Threatening);

  const EnemyConfig::InteractWithOtherEnemySettings& own = body_->Config().BumpSettings;
  const Bounds room = own.EnemyCollisionBounds.HalfOf(Owner());
  bool hasHit = false;
  for (EnemyBody* const other : GuardsInBox(room, body_.Get())) {
    hasHit = true;
    const EnemyConfig::InteractWithOtherEnemySettings& theirs = other->Config().BumpSettings;
    const BumpStrength feet{own.FeetPower, own.FeetAttackDamageAmount};
    const BumpStrength head{theirs.HeadPower, theirs.HeadWinsDamageAmount};
    // After a lost bump the guard has itself been struck and perhaps thrown off, so it hits no
    // more guards here.
    if (!BumpInto(other->Brain(), feet, head)) break;
  }
  if (hasHit) PlayCollisionFX(room);
  if (spawnPoint_) spawnPoint_->Occupied = true;  // a guard that was knocked off this place has freed it
  // The shockwave follows even after a lost bump. It compares no powers and only deals damage,
  // without asking for a knockback.
  if (!own.HasGroundShockwave) return;
  const Bounds blast = own.GroundShockwaveZone.HalfOf(Owner());
  hasHit = false;
  for (EnemyBody* const other : GuardsInBox(blast, body_.Get())) {
    hasHit = true;
    other->Brain().TakeDamage(Bump(own.GroundShockwaveDamage), true);
  }
  if (hasHit) PlayCollisionFX(blast);
}

void EnemyBrain::PlayCollisionFX(std::optional<Bounds> dust) const {
  if (dust) DestroyObstacleHelper::PlayDestroyObstacleFX(dust->Centre, NoRotation, dust->Extents, false);
  PlayOptionalFX(&EnemyFXCollectionAsset::BumpedOtherEnemyFX, Owner().WorldPoint({0, 1, 1}));
}

// The loser takes the winner's damage. With powers 2 and 2 this guard wins and the other takes
// own.Damage; with 1 and 2 this guard takes others.Damage. The result tells the caller whether it
// may go on.
bool EnemyBrain::BumpInto(EnemyBrain& other, BumpStrength own, BumpStrength others) {
  const bool wins = own.Power >= others.Power;
  wins ? other.TakeBump(own.Damage, *body_) : TakeBump(others.Damage, *other.body_);
  return wins;
}

// A damage of 0 costs no hit points but still knocks the guard back. Survival is checked after the
// damage, so a defeated guard does not jump.
void EnemyBrain::TakeBump(float damage, EnemyBody& by) {
  if (damage > 0) TakeDamage(Bump(damage), true);
  if (SurvivedHit()) DoKnockback({}, false, {.Reason = EnemyJumpReason::HitByOtherEnemy, .InitiatorEnemy = &by});
}

}  // namespace Vantor::Enemies
