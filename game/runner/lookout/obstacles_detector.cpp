#include "game/runner/lookout/obstacles_detector.h"

#include "game/damage/damage_tags.h"
#include "game/runner/hurt/elemental_damage_helper.h"
#include "game/track/obstacles/obstacle.h"

namespace Vantor {

void ObstaclesDetector::ExtraCoinsOnHazards(HazardFlags::Hazards hazards, int coinMultiplier, float interval,
                                            float duration, PowersTableEntryHandle coinPower) {
  HazardFlags all = coins_ ? coins_->Hazards : HazardFlags();
  all.AddHazard(hazards);
  coins_ = {all, coinMultiplier, interval, duration, coinPower};
  Owner().SetActive(true);
}

void ObstaclesDetector::ExtraScoreOnDestroyObstacles(float scoreMultiplier, PowersTableEntryHandle destroyObstacles) {
  score_ = {.Multiplier = scoreMultiplier, .PowerIsOn = true, .Power = destroyObstacles};
  Owner().SetActive(true);
  runner_->ActivatePowerWithID(destroyObstacles.PowerID);
}

void ObstaclesDetector::MagnetAfterObstacles(int obstaclesDestroyed, PowersTableEntryHandle magnetPower) {
  magnet_ = {.After = obstaclesDestroyed, .Power = magnetPower};
  Owner().SetActive(true);
}

// ---- what is passed ----

static const Damage* DamageOf(const Collider& other) {
  auto* const obstacle = other.Owner().Find<Obstacle>();
  return obstacle && obstacle->Traits().CollisionDamage ? &*obstacle->Traits().CollisionDamage : nullptr;
}

void ObstaclesDetector::OnTriggerEnter(Collider& other) {
  const Damage* const damage = DamageOf(other);
  if (!damage) return;
  const HazardFlags::Hazards hazard = HazardFlags::Convert(ElementalDamageHelper::GetElement(*damage));
  if (coins_ && hazard != HazardFlags::None && coins_->Hazards.ContainsHazards(hazard) && !givingCoins_.Running()) {
    StartRoutine(givingCoins_, GiveCoins());
  }
  if (damage->HasTag(DamageTags::ObstacleTag)) AddScore();
  CountForMagnet();
}

void ObstaclesDetector::OnTriggerExit(Collider& other) {
  if (const Damage* const damage = DamageOf(other)) OnObstacleExit(damage->DamageSource());
}

void ObstaclesDetector::ObstacleBrokenByPet() {
  AddScore();
  CountForMagnet();
}

// Afterwards the power is as strong as it was before.
Routine ObstaclesDetector::GiveCoins() {
  const CoinsOnHazards gift = *coins_;
  const int id = gift.Power.PowerID;
  if (id < 0) {
    runner_->AddCoinsToInventory(gift.Multiplier, true);
    co_return co_await Seconds(gift.Duration + gift.Interval);
  }
  ActivePowers& powers = *runner_->ActivePowers();
  const Power* const before = powers.GetActivePowerByID(id);
  const int level = before ? before->CurrentStackLevel() : 0;
  for (int i = 0; i < gift.Multiplier; ++i) runner_->ActivatePowerWithID(id);
  co_await Seconds(gift.Duration);
  powers.ForceStopPowerImmediate(id);
  for (int i = 0; i < level; ++i) runner_->ActivatePowerWithID(id);
  co_await Seconds(gift.Interval);
}

void ObstaclesDetector::AddScore() {
  if (score_) runner_->AddMiscScoreMultiplier(score_->Multiplier);
}

void ObstaclesDetector::CountForMagnet() {
  if (magnet_ && ++magnet_->Counted == magnet_->After) runner_->ActivatePowerWithID(magnet_->Power.PowerID);
}

}  // namespace Vantor
