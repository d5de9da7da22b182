/*
 * Runs the keystone as a state machine that OnUpdate drives. While it waits, it is scaled to zero
 * and looks for a place ahead, first among the spawn points and then on the bare lane. Finding one
 * starts the JumpTo routine, which switches on the collider and the beacon at the landing. From
 * then on it clears its box until the runner touches it, which ends in its destruction, or has
 * left it behind, which leads back to waiting. All steps agree through state_, so each change of
 * state must come with the matching collider, beacon and spawn point.
 */
#include "game/guards/keystone/relic_pseudo_enemy_behaviour.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/animation/animator.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "engine/tweens/tween.h"
#include "framework/objects/service_locator.h"
#include "game/guards/enemy_body.h"
#include "game/guards/moves/jump_arc.h"
#include "game/guards/moves/road_probe.h"
#include "game/runner/coin_meter/ui_coin_meter.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/strikes/destroy_obstacle_helper.h"

namespace Vantor::Enemies {
namespace {

// Null if the HUD has no coin meter.
UICoinMeter* Meter() { return ServiceLocator::Find<UICoinMeter>(); }

}  // namespace

void RelicPseudoEnemyBehaviour::Describe(TypeBuilder<RelicPseudoEnemyBehaviour>& type) {
  using R = RelicPseudoEnemyBehaviour;
  type.Field("PassTriggerDistance", &R::PassTriggerDistance_)
      .Field("MinTimeBeforeRespawningRelic", &R::MinTimeBeforeRespawningRelic_)
      .Field("JumpDuration", &R::JumpDuration_)
      .Field("MinJumpDistance", &R::MinJumpDistance_)
      .Field("MaxJumpDistance", &R::MaxJumpDistance_)
      .Field("RequirePointIsVacant", &R::RequirePointIsVacant_)
      .Field("MaxHeightDifference", &R::MaxHeightDifference_)
      .Field("KillBox", &R::KillBox_)
      .Field("KillBoxMask", &R::KillBoxMask_)
      .Field("Collider", &R::Collider_)
      .Field("Beacon", &R::Beacon_)
      .Field("Thrown", &R::Thrown)
      .Field("OnRelicCollected", &R::OnRelicCollected);
}

// Creating the copy is enough: OnStart shrinks it to nothing, and an update with an active runner
// moves it to the meter and throws it.
void RelicPseudoEnemyBehaviour::SpawnRelicBehindPawn(SceneObject& original) { Instantiate(original); }

void RelicPseudoEnemyBehaviour::OnStart() { ResetToMeter(); }

// Also runs after a pick-up, since Collected keeps the spawn point until here. In this class,
// nothing else lifts the forced hiding of the meter that JumpTo sets.
void RelicPseudoEnemyBehaviour::OnDestroy() {
  SpawnPoint::Change(spawnPoint_, nullptr);
  if (UICoinMeter* const meter = Meter()) {
    meter->Hider.SetForceHideMeter(false);
    meter->PlayResetAnimation();
  }
}

void RelicPseudoEnemyBehaviour::OnUpdate() {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!runner) return;  // it stands behind the result of a run, or a tool shows it alone
  if (state_ == RelicState::WaitingForSpawnPoint) return TryToThrowAhead(*runner);
  if (state_ != RelicState::OnTrackAndActive) return;
  KillObjectsAround();
  const float ahead = runner->DistanceAhead(Owner().Position());
  if (ahead < 0) Beacon_->SetActive(false);  // the stone itself fades before the camera
  // With a trigger distance of 3, a keystone 2 m behind the runner has lost its beacon but can
  // still be touched; at 3.5 m behind it counts as missed.
  if (ahead >= -PassTriggerDistance_) return;
  passedAt_ = Time::Now();
  ResetToMeter();
}

// Moves the keystone back to the coin meter, where it is too small to be seen.
void RelicPseudoEnemyBehaviour::ResetToMeter() {
  state_ = RelicState::WaitingForSpawnPoint;
  SpawnPoint::Change(spawnPoint_, nullptr);
  SetWaiting(false);
  Owner().SetLocalScale(Vec3(0));
}

// Collider and beacon go on together at the landing, so the runner can't collect the keystone in
// flight. OnUpdate may switch off the beacon alone later.
void RelicPseudoEnemyBehaviour::SetWaiting(bool on) {
  Collider_->SetEnabled(on);
  Beacon_->SetActive(on);
}

// ---- target ----

// Behind the keystone the runner comes from a choice of cards, and few players are ready to jump.
static bool HasFloorBehind(const SpawnPoint& point) {
  // Probes at 2, 4 and so on up to 24 m past the point, along its own forward direction. Each ray
  // starts 3 m above the point's height and reaches 6 m, so the floor may lie up to 3 m higher or
  // lower. One miss rejects the point.
  constexpr float Reach = 24, Step = 2;  // metres
  for (float metres = Step; metres <= Reach; metres += Step) {
    if (!RoadProbe::FloorBelow(point.Position + point.Rotation * Forward * metres + Up * 3.f, 6)) return false;
  }
  return true;
}

// Searches twice: first in the runner's lane and within the height limit, then without these two
// conditions. The requirements inside the lambda hold for both searches.
std::shared_ptr<SpawnPoint> RelicPseudoEnemyBehaviour::FindSpawnPoint(const RunnerPawnExtension& runner) const {
  const auto find = [this](SpawnPointSearch points) {
    if (RequirePointIsVacant_) points.AddVacancyRequirement();
    return points.AddSameDirectionAsPawnRequirement()
        .AddMinDistanceRequirement(MinJumpDistance_)
        .AddMaxDistanceRequirement(MaxJumpDistance_)
        .AddRoomRequirement()  // the keystone would hide a guard behind it
        .Where(HasFloorBehind)
        .GetNearest();
  };
  auto point = find(SpawnPointSearch().AddSameLaneRequirement().AddHeightRequirement(MaxHeightDifference_));
  if (!point) point = find(SpawnPointSearch());
  if (!point) return nullptr;
  constexpr float TooFarAside = 15;  // metres
  const Vec3 way = point->Position - runner.Position();
  // Checks the winner once more, now with its full distance including height. A point 70 m ahead
  // and 16 m aside is about 72 m away, within the default 75, but fails the limit to the side. The
  // next nearest point isn't tried then; the caller turns to FindLaneSurface.
  const bool isTooFar = Length(way) > MaxJumpDistance_ || std::abs(Dot(way, runner.Owner().Right())) > TooFarAside;
  return isTooFar ? nullptr : point;
}

// Fallback without a spawn point. With the default distances it tries 25, 37.5, 50 and 62.5 m, and
// takes the first with floor between 1 m above and 5 m below the runner. If the lane ends before
// one distance, the longer ones can't fit either, so the search stops. Without a lane the loop
// doesn't run.
std::optional<RelicPseudoEnemyBehaviour::Place> RelicPseudoEnemyBehaviour::FindLaneSurface(
    const RunnerPawnExtension& runner) const {
  const ITrackLaneFollower* const lane = runner.TrackLaneFollower();
  for (int quarter = 0; lane && quarter < 4; ++quarter) {
    const float distance = Lerp(MinJumpDistance_, MaxJumpDistance_, 0.25f * static_cast<float>(quarter));
    if (!lane->HasDistanceRemainingInLane(distance)) return {};
    Vec3 place = lane->GetPositionOffsetFromCurrentPosition(distance);
    place.y = runner.Position().y + 1;
    if (const auto floor = RoadProbe::FloorBelow(place, 6)) {
      return Place{{place.x, *floor, place.z}, LookRotation(runner.Owner().Forward())};
    }
  }
  return {};
}

void RelicPseudoEnemyBehaviour::TryToThrowAhead(const RunnerPawnExtension& runner) {
  // passedAt_ is 0 until the first miss, so the first throw doesn't wait.
  if (passedAt_ > 0 && Time::Now() - passedAt_ < MinTimeBeforeRespawningRelic_) return;
  // Stores the result even if it is null, because the choice of place below depends on it. If
  // there is no place at all, the state stays unchanged and the next update tries again.
  SpawnPoint::Change(spawnPoint_, FindSpawnPoint(runner));
  const auto place =
      spawnPoint_ ? std::optional(Place{spawnPoint_->Position, spawnPoint_->Rotation}) : FindLaneSurface(runner);
  if (!place) return;
  Log(Format("[Relic] bumped back to rel:{0}", runner.Owner().LocalPoint(place->Position)));
  UICoinMeter* const meter = Meter();
  // Must come before the routine starts, since JumpTo takes the start of its arc from the current
  // position.
  Owner().SetPosition(meter ? meter->RelicIconWorldPosition() : runner.Position());
  if (meter) meter->PlayActivateAnimation();
  state_ = RelicState::JumpingToSpawnPoint;
  StartRoutine(JumpTo(*place));
  Thrown();
}

// ---- movement ----

Routine RelicPseudoEnemyBehaviour::JumpTo(Place place) {
  // The place is passed by value because the coroutine outlives the local variable of its caller.
  // The lower limit also keeps the division by seconds below away from zero.
  const float seconds = std::max(JumpDuration_, 0.25f);
  const Vec3 start = Owner().Position(), end = RoadProbe::OnLane(place.Position);
  // The place points along the road, so the half turn makes the keystone face the runner.
  Owner().SetRotation(place.Rotation * AngleAxis(180, Up));
  ScaleTo(Owner(), 1, seconds);
  Owner().FindInChildren<Animator>()->SetTrigger("Fly");
  const double since = Time::Now();
  for (float t = 0; t < 1; t = static_cast<float>(Time::Now() - since) / seconds) {
    Owner().SetPosition(JumpArc(start, end, t, seconds));
    co_await NextFrame();
  }
  // The loop ends as soon as t reaches 1, without drawing that position. This line puts the
  // keystone exactly on its place, whatever the frame rate.
  Owner().SetPosition(end);
  SetWaiting(true);
  state_ = RelicState::OnTrackAndActive;
  co_await Seconds(0.8f);
  UICoinMeter* const meter = Meter();
  // During the wait the keystone may have been collected or missed, so the state is checked again
  // before the meter is hidden.
  if (meter && state_ == RelicState::OnTrackAndActive) meter->Hider.SetForceHideMeter(true);
}

// Runs on each update while the keystone is on the road, so it also catches what enters the box
// after the landing. One call handles up to 32 colliders.
void RelicPseudoEnemyBehaviour::KillObjectsAround() {
  const Bounds box = KillBox_.Of(Owner());
  std::array<ColliderRef, 32> found;
  const LayerMask layers = KillBoxMask_ ? KillBoxMask_->GetCombinedMask() : AllLayers;
  const auto met = OverlapBox(box.Centre, box.Extents, NoRotation, found, layers);
  for (const ColliderRef& collider : met) {
    // The collider may belong to a child object, so the guard is looked up through the parents.
    // Colliders without a guard are left to DestroyAll.
    auto* const guard = collider ? collider->Owner().FindInParents<EnemyBody>() : nullptr;
    Damage damage(0);
    if (guard) guard->TakeFatalDamage(std::move(damage.WithExtensionData(EnemyDamagedReason::Environment)));
  }
  DestroyObstacleHelper::DestroyAll(met, true);
}

void RelicPseudoEnemyBehaviour::HandlePawnColliderStayed(IRunnerPawn&) {
  // Entering and staying both lead here, possibly many times. Changing the state before anything
  // else lets only the first contact give the reward and stops OnUpdate from treating the keystone
  // as missed while it vanishes.
  if (state_ != RelicState::OnTrackAndActive) return;
  state_ = RelicState::Collected;
  SetWaiting(false);
  Owner().FindInChildren<Animator>()->SetTrigger("Taken");
  IRunnerGameLifetime::ReportPickUp("Relic");
  OnRelicCollected();
  IRunnerGameLifetime::ShowPerkChoicePopup();
  constexpr double SecondsToVanish = 0.3;  // the length of the clip "taken", in which it shrinks
  Destroy(&Owner(), SecondsToVanish);
}

}  // namespace Vantor::Enemies
