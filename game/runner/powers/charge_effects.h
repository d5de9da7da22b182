#pragma once
#include "engine/data/event.h"
#include "game/runner/powers/apply_to_runner_effect.h"

namespace Vantor::Powers {

// These effects do nothing for a power without charges.

// {"effect": "SpendCharge"}
class SpendChargeEffect final : public IGameEffect {
 public:
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;
};

// {"effect": "SetCharges", "formula": "$input + 1"}. "$input" is the number of charges left. If the power was active
// already, this activation has just raised that number by the last number set.
class SetChargesEffect final : public IGameEffect {
 public:
  static void Describe(TypeBuilder<SetChargesEffect>& type);
  void AssignFormula(const std::string& source) { ValueEquation_ = EffectFormula(source); }
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;

 private:
  EffectFormula ValueEquation_;
};

// Base of effects that spend a charge each time that the runner does a certain move.
class LegacyDecrementChargesEffect : public IApplyToRunnerEffect {
 protected:
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const final;
  virtual Event<>& GetTriggerAction(RunnerPawnExtension& runner) const = 0;
};

// Each jump in the air spends one, also if the runner could jump there without this power.
class DoubleJumpSpendsChargeEffect final : public LegacyDecrementChargesEffect {
 protected:
  Event<>& GetTriggerAction(RunnerPawnExtension& runner) const override;
};

class SlamDownSpendsChargeEffect final : public LegacyDecrementChargesEffect {
 protected:
  Event<>& GetTriggerAction(RunnerPawnExtension& runner) const override;
};

// Adds charges to all powers that have some, and reactivates the perks of this run that have spent all of theirs:
//   {"effect": "IncreaseAllPowerCharges", "formula": "2"}
class IncreaseAllPowerChargesEffect final : public IApplyToRunnerEffect, public TakesFormula {
 protected:
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const override;
};

// Adds jumps to all powers that jumps in the air use up. If none is active, the named one begins with these jumps:
//   {"effect": "AddJumpCharges", "formula": "Count=3,Power=Power_Gear_SpringBoots_Common"}
class AddJumpChargesEffect final : public IApplyToRunnerEffect {
 public:
  void AssignFormula(const std::string& source);

 protected:
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const override;

 private:
  int count_ = 0;
  std::string powerIfNoneIsActive_;
};

}  // namespace Vantor::Powers
