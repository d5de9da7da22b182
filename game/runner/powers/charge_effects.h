#pragma once
#include "engine/data/event.h"
#include "game/runner/powers/apply_to_runner_effect.h"

namespace Vantor::Powers {

// All that follows does nothing with a power that is not counted in charges.

// {"effect": "SpendCharge"}
class SpendChargeEffect final : public IGameEffect {
 public:
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;
};

// {"effect": "SetCharges", "formula": "$input + 1"}. "$input" is what it has left; where it was active
// already, that has just grown by as many as it was last given.
class SetChargesEffect final : public IGameEffect {
 public:
  static void Describe(TypeBuilder<SetChargesEffect>& type);
  void AssignFormula(const std::string& source) { ValueEquation_ = EffectFormula(source); }
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;

 private:
  EffectFormula ValueEquation_;
};

// The base of effects that spend a charge each time that the runner does something.
class LegacyDecrementChargesEffect : public IApplyToRunnerEffect {
 protected:
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const final;
  virtual Event<>& GetTriggerAction(RunnerPawnExtension& runner) const = 0;
};

class DoubleJumpSpendsChargeEffect final : public LegacyDecrementChargesEffect {
 protected:
  Event<>& GetTriggerAction(RunnerPawnExtension& runner) const override;
};

class SlamDownSpendsChargeEffect final : public LegacyDecrementChargesEffect {
 protected:
  Event<>& GetTriggerAction(RunnerPawnExtension& runner) const override;
};

// Gives charges to all powers that have some, and brings back the perks of this run that have spent theirs:
//   {"effect": "IncreaseAllPowerCharges", "formula": "2"}
class IncreaseAllPowerChargesEffect final : public IApplyToRunnerEffect {
 public:
  static void Describe(TypeBuilder<IncreaseAllPowerChargesEffect>& type);
  void AssignFormula(const std::string& source) { Formula_ = EffectFormula(source); }

 protected:
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const override;

 private:
  EffectFormula Formula_;
};

}  // namespace Vantor::Powers
