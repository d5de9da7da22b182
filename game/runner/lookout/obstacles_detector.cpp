/*
 * Turns trigger contacts with damaging obstacles into rewards. The three setup methods store what
 * is wanted and activate the object; OnTriggerEnter then raises its event and goes through coins,
 * score and magnet in that order. The coins run as a routine that also serves as their cooldown,
 * while score and magnet are handled at once by the same two methods that are public for the pet.
 */
#include "game/runner/lookout/obstacles_detector.h"

#include "framework/objects/part_of.h"
#include "game/damage/damage_tags.h"
#include "game/runner/events/runner_pawn_states_handler.h"
#include "game/runner/hurt/elemental_damage_helper.h"
#include "game/runner/lookout/hazards_detector.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/track/obstacles/obstacle.h"

namespace Vantor {

void ObstaclesDetector::ExtraCoinsOnHazards(HazardFlags::Hazards hazards, int coinMultiplier, float interval,
                                            float duration, PowersTableEntryHandle coinPower) {
  if (coinPower.PowerID < 0) {
    // The interval becomes the cooldown and the multiplier the coins for each puddle. This path
    // leaves coins_ and this object as they are, and needs a HazardsDetector somewhere below the
    // parent.
    const Ref ahead = Owner().Parent()->FindInChildren<HazardsDetector>(Which::All);
    return ahead->ChangingHazards(hazards, interval, duration, coinMultiplier);
  }
  // Hazards of earlier calls stay in the set, while the other settings are replaced. A GiveCoins
  // that is already running keeps its own copy of the old ones.
  HazardFlags all = coins_.Hazards;
  all.AddHazard(hazards);
  coins_ = {all, coinMultiplier, interval, duration, coinPower};
  Owner().SetActive(true);
}

void ObstaclesDetector::ExtraScoreOnDestroyObstacles(float scoreMultiplier, PowersTableEntryHandle destroyObstacles) {
  scoreOfObstacle_ = scoreMultiplier;
  Owner().SetActive(true);
  runner_->ActivatePowerWithID(destroyObstacles.PowerID);
}

void ObstaclesDetector::PrototypeMagnet(float, float, float, int obstaclesDestroyed, PowersTableEntryHandle magnetPower,
                                        PowersTableEntryHandle destroyObstaclesPower) {
  magnet_ = {obstaclesDestroyed, magnetPower, destroyObstaclesPower};
  // Obstacles counted before this call do not bring the new magnet closer.
  ObstaclesDestroyedCounter = 0;
  Owner().SetActive(true);
}

// ---- passed obstacles ----

static const Damage* DamageOf(const Collider& other) {
  // Null stands for a collider without an obstacle on its own object and for an obstacle without
  // collision damage. Both triggers ignore these, so no event is raised for them.
  auto* const obstacle = other.Owner().Find<Obstacle>();
  return obstacle && obstacle->Traits().CollisionDamage ? &*obstacle->Traits().CollisionDamage : nullptr;
}

void ObstaclesDetector::OnTriggerEnter(Collider& other) {
  const Damage* const damage = DamageOf(other);
  if (!damage) return;
  OnObstacleEntered(damage->DamageSource());
  const HazardFlags::Hazards hazard = HazardFlags::Convert(ElementalDamageHelper::GetElement(*damage));
  // None needs its own test because ContainsHazards(None) is true for any set: no bits are asked
  // for, so none are missing. A running routine includes the rest after the coins, so hazards
  // passed in that time start nothing.
  if (hazard != HazardFlags::None && coins_.Hazards.ContainsHazards(hazard) && !givingCoins_.Running()) {
    StartRoutine(givingCoins_, GiveCoins());
  }
  if (damage->HasTag(DamageTags::ObstacleTag)) ActivateScoreWhenPetShot();
  if (!magnet_) return;
  if (magnet_->DestroyObstacles.PowerID >= 0) ++ObstaclesDestroyedCounter;
  // Called even if this obstacle was not counted, since the counter may have been raised from
  // outside.
  ActivateMagnetWhenPetShot();
}

void ObstaclesDetector::OnTriggerExit(Collider& other) {
  if (const Damage* const damage = DamageOf(other)) OnObstacleExit(damage->DamageSource());
}

// Activates the power `Multiplier` times for `Duration` seconds, and then restores the stack level that it had before.
Routine ObstaclesDetector::GiveCoins() {
  // Moves half a second from the rest to the active time. With a duration of 5 and an interval of
  // 10, the power is stopped after 5.5 seconds and the routine ends 9.5 seconds later, still 15 in
  // all.
  constexpr float Soon = 0.5f;
  const CoinsOnHazards gift = coins_;
  const int id = gift.Power.PowerID;
  PartOf<RunnerPawnStatesHandler>(runner_->Owner()).TryPlayActionAnimBackPackPet();
  ActivePowers& powers = *runner_->ActivePowers();
  const Power* const before = powers.GetActivePowerByID(id);
  // Read before the activations below raise it. The number is kept, not the Power, because the
  // power is stopped before the level is needed again.
  const int level = before ? before->CurrentStackLevel() : 0;
  for (int i = 0; i < gift.Multiplier; ++i) runner_->ActivatePowerWithID(id);
  co_await Seconds(gift.Duration + Soon);
  powers.ForceStopPowerImmediate(id);
  // A level of 2 before the gift takes two activations to restore; a power that was not active
  // stays off.
  for (int i = 0; i < level; ++i) runner_->ActivatePowerWithID(id);
  co_await Seconds(gift.Interval - Soon);
}

void ObstaclesDetector::ActivateScoreWhenPetShot() {
  // Zero means that the reward was never switched on, so callers need not ask first.
  if (scoreOfObstacle_ <= 0) return;
  runner_->AddMiscScoreMultiplier(scoreOfObstacle_);
  if (auto* const run = IRunnerGameLifetime::ActiveInstance()) run->ShowScoreBonus();
}

void ObstaclesDetector::ActivateMagnetWhenPetShot() {
  if (!magnet_ || ObstaclesDestroyedCounter < magnet_->After) return;
  // The exchange empties magnet_ before the power is activated, so the magnet starts only once.
  // With After at 10, the ninth obstacle returns above and the tenth gets here.
  runner_->ActivatePowerWithID(std::exchange(magnet_, std::nullopt)->Power.PowerID);
}

}  // namespace Vantor
