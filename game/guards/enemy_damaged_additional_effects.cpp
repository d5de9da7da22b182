/*
 * Gives damage its side effects on a guard: each registered effect whose tag the damage carries
 * receives it in turn, and what it returns goes to the next one. The list is built on first use
 * and shared by all callers.
 */
#include "game/guards/enemy_damaged_additional_effects.h"

#include <utility>

#include "game/guards/enemy_body.h"
#include "game/powers/powers_table_entry_handle.h"

namespace Vantor::Enemies {

std::vector<std::unique_ptr<IEnemyDamagedAdditionalEffect>>& EnemyDamagedAdditionalEffects::RegisteredEffects() {
  static std::vector<std::unique_ptr<IEnemyDamagedAdditionalEffect>> effects = [] {
    decltype(effects) all;
    all.push_back(std::make_unique<CreatePickupOnDamage>());
    return all;
  }();
  return effects;
}

Damage EnemyDamagedAdditionalEffects::ApplyAdditionalEffects(Damage damage, EnemyBody& enemy) {
  for (const auto& effect : RegisteredEffects()) {
    if (damage.HasTag(effect->MatchingTag())) damage = effect->Apply(std::move(damage), enemy);
  }
  return damage;
}

Damage CreatePickupOnDamage::Apply(Damage damage, EnemyBody& enemy) const {
  const auto* const gift = damage.TryGetExtensionData<PowersTableEntryHandle>();
  if (!gift) return damage;
  enemy.LeavePowerPickup(gift->PowerID);
  // A guard with hit points left is brought down as well, by damage of 0 that carries the player's
  // tag and PlayerAttack as its reason.
  if (enemy.Brain().HitPoints() > 0) {
    Damage last(0, {DamageTags::PlayerTag});
    enemy.TakeFatalDamage(std::move(last.WithExtensionData(EnemyDamagedReason::PlayerAttack)));
  }
  return damage;
}

}  // namespace Vantor::Enemies
