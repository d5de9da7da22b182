/*
 * Damages the enemies in a zone ahead of the runner, after a hook has had its turn with each.
 * ActivateOn is final, so the subclasses differ only in that hook, BeforeDestroying, and in how
 * they read their settings.
 */
#include "game/runner/powers/guard_effects.h"

#include "game/enemies/enemy_gameplay_helper.h"
#include "game/powers/power_ids.h"
#include "game/powers/powers_table.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Powers {

using Enemies::EnemyGameplayHelper;

void DestroyEnemiesEffect::Describe(TypeBuilder<DestroyEnemiesEffect>& type) {
  type.Field("DistanceFormula", &DestroyEnemiesEffect::DistanceFormula_);
}

std::shared_ptr<IGameEffectInstanceData> DestroyEnemiesEffect::ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                                          const KeywordResolver& parameters) const {
  const auto destroy = [this](Enemies::IEnemy& enemy, Damage damage) {
    // The hook comes first because pickups are made from the enemy, before damage can remove it.
    BeforeDestroying(enemy);
    enemy.TakeDamage(std::move(damage), false);
  };
  // -1 takes the place of the tag if no pet started the power.
  const int tag = power.InstanceData.contains(typeid(StartedByPet)) ? int{DamageTags::PetTag} : -1;
  EnemyGameplayHelper::DestroyEnemiesInZone(runner.Position(), runner.Rotation() * Forward, runner.Rotation(),
                                            DistanceFormula_.With(parameters)->Evaluate(), destroy, {tag});
  return nullptr;
}

void TurnEnemiesToGoldEffect::BeforeDestroying(Enemies::IEnemy& enemy) const {
  EnemyGameplayHelper::CreatePowerPickupFromEnemy(enemy, PowerIds::CoinBag);
}

void TurnEnemiesToPickupsEffect::Describe(TypeBuilder<TurnEnemiesToPickupsEffect>& type) {
  // AssignFormula of this class stores the pickup's name, so a distance has to come from the
  // inherited field.
  type.Base<DestroyEnemiesEffect>().Field("PickupPowerName", &TurnEnemiesToPickupsEffect::PickupPowerName_);
}
void TurnEnemiesToPickupsEffect::BeforeDestroying(Enemies::IEnemy& enemy) const {
  const PowersTableEntry* const row = PowersTable::Find(PickupPowerName_);
  // An unknown name gives no pickup, but the enemy is still damaged.
  if (row) EnemyGameplayHelper::CreatePowerPickupFromEnemy(enemy, row->ID);
}

}  // namespace Vantor::Powers
