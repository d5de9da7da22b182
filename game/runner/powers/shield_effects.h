#pragma once
#include "game/damage/shields.h"
#include "game/runner/powers/apply_to_runner_effect.h"

namespace Vantor::Powers {

// Base of effects that give the runner a shield. The formula names the settings that differ from the defaults:
//   {"effect": "ObstacleShield", "formula": "ShieldStrength=1,AutomaticRechargeRate=1,AutomaticRechargeCooldown=60"}
class ShieldEffect : public IApplyToRunnerEffect {
 public:
  static void Describe(TypeBuilder<ShieldEffect>& type);
  void AssignFormula(const std::string& source);

 protected:
  DamageLimitShieldSettings ShieldSettings;
};

// Adds a shield for each activation and removes it with the power. Shields from pets are invisible.
class AddDamageLimitShieldEffect final : public ShieldEffect {
 protected:
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const override;
};

// Adds a shield that stays until it is used up, even after its power has ended.
class AddChaserShieldEffect final : public ShieldEffect {
 protected:
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const override;
};

// Instance data of a power whose shield stays with the runner. Displays show by it how far the shield has recharged.
struct ShieldGiven {
  std::weak_ptr<const DamageLimitShield> Shield;  // expired once the shield is used up
};

// The shield stays with the runner until it is used up. A second one of this type strengthens the first.
template <class Shield>
class AddSingleShieldEffect final : public ShieldEffect {
 protected:
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const override;
};
using AddCoinDamageLimitShieldEffect = AddSingleShieldEffect<CoinDamageLimitShield>;
using AddEnemyShieldEffect = AddSingleShieldEffect<EnemyShield>;
using AddObstacleShieldEffect = AddSingleShieldEffect<ObstacleShield>;
using AddProjectileShieldEffect = AddSingleShieldEffect<ProjectileShield>;

}  // namespace Vantor::Powers
