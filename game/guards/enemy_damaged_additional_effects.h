#pragma once
#include <memory>
#include <vector>

#include "game/damage/damage.h"
#include "game/names.h"

namespace Vantor::Enemies {

class EnemyBody;

// What damage with a certain tag does to a guard besides taking hit points.
class IEnemyDamagedAdditionalEffect {
 public:
  virtual ~IEnemyDamagedAdditionalEffect() = default;
  virtual int MatchingTag() const = 0;
  virtual Damage Apply(Damage damage, EnemyBody& enemy) const = 0;  // the guard may have no hit points left
};

// Turns the guard into the gift that the damage carries.
class CreatePickupOnDamage final : public IEnemyDamagedAdditionalEffect {
 public:
  int MatchingTag() const override { return DamageTags::CreatePickupTag; }
  Damage Apply(Damage damage, EnemyBody& enemy) const override;
};

struct EnemyDamagedAdditionalEffects {
  static std::vector<std::unique_ptr<IEnemyDamagedAdditionalEffect>>& RegisteredEffects();
  static Damage ApplyAdditionalEffects(Damage damage, EnemyBody& enemy);
};

}  // namespace Vantor::Enemies
