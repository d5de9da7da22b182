#pragma once
#include "game/runner/powers/apply_to_runner_effect.h"

namespace Vantor::Enemies {
class IEnemy;
}

namespace Vantor::Powers {

// Removes the guards up to a number of metres ahead, or all guards if there is no formula:
//   {"effect": "DestroyEnemies", "formula": "60"}
class DestroyEnemiesEffect : public IApplyToRunnerEffect {
 public:
  static void Describe(TypeBuilder<DestroyEnemiesEffect>& type);
  void AssignFormula(const std::string& source) { DistanceFormula_ = EffectFormula(source); }

 protected:
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const final;
  virtual void BeforeDestroying(Enemies::IEnemy&) const {}

 private:
  EffectFormula DistanceFormula_{"0"};
};

// Turns guards into bags of coins.
class TurnEnemiesToGoldEffect final : public DestroyEnemiesEffect {
 public:
  static void Describe(TypeBuilder<TurnEnemiesToGoldEffect>& type) { type.Base<DestroyEnemiesEffect>(); }

 protected:
  void BeforeDestroying(Enemies::IEnemy& enemy) const override;
};

// Turns guards into a gift: {"effect": "TurnEnemiesToPickups", "formula": "Power_Pickup_Heart"}
class TurnEnemiesToPickupsEffect final : public DestroyEnemiesEffect {
 public:
  static void Describe(TypeBuilder<TurnEnemiesToPickupsEffect>& type);
  void AssignFormula(const std::string& source) { PickupPowerName_ = source; }

 protected:
  void BeforeDestroying(Enemies::IEnemy& enemy) const override;

 private:
  std::string PickupPowerName_;
};

}  // namespace Vantor::Powers
