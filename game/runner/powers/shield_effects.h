#pragma once
#include "game/damage/shields.h"
#include "game/runner/powers/apply_to_runner_effect.h"

namespace Vantor::Powers {

// The base of effects that shield the runner. As a row has it, with the settings that it wants to be different:
//   {"effect": "ObstacleShield", "formula": "ShieldStrength=1,AutomaticRechargeRate=1,AutomaticRechargeCooldown=60"}
class ShieldEffect : public IApplyToRunnerEffect {
 public:
  void AssignFormula(const std::string& source);

 protected:
  DamageLimitShieldSettings ShieldSettings;
};

// A shield of its own for each activation, gone with it. Those of pets are not seen.
class AddDamageLimitShieldEffect final : public ShieldEffect {
 protected:
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const override;
};

// These shields stay until they are used up, whatever becomes of their power.
class AddChaserShieldEffect final : public ShieldEffect {
 protected:
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const override;
};

// Kept with a power whose shield stays with the runner: displays show how far a spent one has grown back.
struct ShieldGiven {
  std::weak_ptr<const DamageLimitShield> Shield;  // none when it was used up
};

// A second one makes the first stronger. Only what a pet lends is a shield of its own, gone with the pet.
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
