// Contact between a guard and the runner: which of them takes damage.
#include "engine/log/log.h"
#include "framework/objects/part_of.h"
#include "game/guards/enemy_body.h"
#include "game/guards/enemy_brain.h"
#include "game/guards/player_attack_handling.h"
#include "game/raise_safely.h"
#include "game/runner/hurt/runner_collision_helper.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/strikes/player_damage_component.h"
#include "game/track/building/voxel_metrics.h"

namespace Vantor::Enemies {
namespace {

using VoxelMetrics::LaneWidth;

// A lane change pushes the guard away from the side that the runner comes from.
EnemyHitDirection DirectionOf(const RunnerPawnExtension& runner, MeleeAttackState attack) {
  // Attacks other than a standing lane change count as hits on the back, whatever lane the runner
  // came from.
  if (attack != MeleeAttackState::StandingLaneChange) return EnemyHitDirection::Back;
  // A runner who moves left arrives from the right, so the hit counts as Right.
  return IsToTheLeft(runner.LastLaneChangeDirection) ? EnemyHitDirection::Right : EnemyHitDirection::Left;
}

}  // namespace

// Sorts a contact by the damage that the runner's attack deals: a positive amount goes to
// OnHitByPawn, anything else is a touch that may hurt the runner. Other kinds of pawn, and guards
// that are not threatening, are ignored.
void EnemyBrain::HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) {
  auto* const runner = dynamic_cast<RunnerPawnExtension*>(&pawn);
  if (!runner || !IsThreatening()) return;
  const MeleeAttackState attack = runner->GetMeleeAttackState();
  // The amount after modifiers decides, not the attack state, so an attack reduced to 0 is handled
  // as a mere touch.
  if (Damage strike = PartOf<PlayerDamageComponent>(runner->Owner()).GetDamage(attack); strike.ModifiedValue > 0) {
    OnHitByPawn(*runner, attack, std::move(strike));
  } else if (!RunnerCollisionHelper::IsNearMissForLaneBlocker(*runner, info.Hit)) {
    if (!MayHurt()) return GiveUp(EnemyDamagedReason::PassedBy);
    MeleeAttackPawn(*runner, attack);
  }
}

// Null means that the guard has no AdvancedPlayerAttackHandling; callers then use the plain
// settings from its EnemyConfig.
const PlayerAttackResponse* EnemyBrain::ResponseTo(MeleeAttackState attack) const {
  const auto* const answers = body_->TryGetFeature<AdvancedPlayerAttackHandling>();
  return answers ? &answers->GetResponse(attack) : nullptr;
}

// Takes the damage from the response to None, whatever the attack, and the launch height from the
// response to the attack itself. If both are zero it returns before any effect or feedback plays.
void EnemyBrain::MeleeAttackPawn(RunnerPawnExtension& runner, MeleeAttackState attack) {
  const PlayerAttackResponse* const touch = ResponseTo(MeleeAttackState::None);
  Damage damage = (touch ? touch->DamageBackToRunner : body_->Config().DamageToPlayerOnTouch).ToDamage();
  const PlayerAttackResponse* const response = ResponseTo(attack);
  const bool hurts = damage.ModifiedValue > 0, throws = response && response->PawnLaunchHeight > 0;
  if (!hurts && !throws) return;
  if (hurts) {
    damage.AddTag(DamageTags::EnemyMeleeTag);
    runner.TakeDamage(std::move(damage.WithExtensionData(Ref<const EnemyConfig>(&body_->Config()))));
  }
  PlayOptionalFX(&EnemyFXCollectionAsset::MeleeAttackPlayerFX);
  RaiseSafely(*body_, body_->AttackPlayerFeedback);
  if (throws) runner.ForceJump(response->PawnLaunchHeight);
}

// Lets the guard's response act on the runner first, then damages the guard, and lets it react
// only if it survives.
void EnemyBrain::OnHitByPawn(RunnerPawnExtension& runner, MeleeAttackState attack, Damage strike) {
  const EnemyHitDirection from = DirectionOf(runner, attack);
  strike.WithExtensionData(EnemyDamagedReason::PlayerAttack).WithExtensionData(attack).WithExtensionData(from);
  const PlayerAttackResponse* const response = ResponseTo(attack);
  if (!response) {
    strike.AddTag(DamageTags::PlayerTag);
  } else {
    if (response->DamageBackToRunner.ToDamage().ModifiedValue > 0) {
      MeleeAttackPawn(runner, attack);
      PlayOptionalFX(&EnemyFXCollectionAsset::DealReciprocalDamageFX);
    }
    if (response->PawnLaunchHeight > 0) runner.ForceJump(response->PawnLaunchHeight);
    // The zeroed strike still goes through TakeDamage, but can no longer count as a flattening
    // fast fall.
    if (response->IgnoresPlayerDamage) strike.ModifiedValue = 0;
  }
  const bool flattens = attack == MeleeAttackState::FastFalling && strike.ModifiedValue > 0;
  // Passed without a move, because the knockback at the end still needs the strike.
  TakeDamage(strike, true);
  PlayOptionalFX(&EnemyFXCollectionAsset::HitByPlayerFX);
  if (flattens && hitPoints_ <= 0) PlayOptionalFX(&EnemyFXCollectionAsset::HitByFastFallFX);
  if (attack == MeleeAttackState::StandingLaneChange) {
    runner.OnShoveEnemy();
  } else {
    runner.SetAmountOfKickAttacks(runner.AmountOfKickAttacks() + 1);
  }
  if (attack == MeleeAttackState::FastFalling) {
    // A failure to show the slam is logged and swallowed, so that the danger level, the coins and
    // the knockback below still follow.
    try {
      runner.OnSlamEnemy(*body_);
    } catch (const std::exception&) {
      LogException(std::current_exception(), "The slam could not be shown", this);
    }
  }
  if (!SurvivedHit() || (!response && runner.Health().IsDead())) return;

  const EnemyConfig::SurviveHitSettings& survived = body_->Config().SurvivedHitSettings;
  if (survived.IncreaseDangerOnHit) EnemyGameplayManager::RaiseDangerLevel(survived.DangerIncreaseOnHit);
  if (body_->Config().PickupCoins && survived.DropCoinsOnHit) {
    Pay(runner, pickups_.TakeCoins(), pickups_.TakeBerries());
  }
  if (response && response->IgnoreHitKnockback) return;
  // With a push of 0 the sideways offset is zero, so the search for a landing place starts in the
  // guard's own lane.
  const float push = response && response->IgnoreAttackDirection ? 0 : PushOf(from);
  KnockbackOnSurvivedHit(std::move(strike), runner.Owner().Right() * (-LaneWidth * push));
}

}  // namespace Vantor::Enemies
