#pragma once
#include <optional>

#include "game/runner/powers/apply_to_runner_effect.h"

namespace Vantor::Powers {

// {"effect": "GiveCoins", "formula": "10"}
class GiveCoinsEffect final : public IApplyToRunnerEffect {
 public:
  static void Describe(TypeBuilder<GiveCoinsEffect>& type);
  void AssignFormula(const std::string& source) { CoinsToGiveEquation_ = EffectFormula(source); }
  std::optional<int> GetCoinsValue() const;  // empty if the formula depends on the run

 protected:
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const override;

 private:
  EffectFormula CoinsToGiveEquation_{"0"};
  bool PlayFX_ = true;
};

// Fills the keystone's meter by that many coins: {"effect": "GiveCoinMeterFill", "formula": "8"}
class GiveCoinMeterFillEffect final : public IGameEffect {
 public:
  static void Describe(TypeBuilder<GiveCoinMeterFillEffect>& type);
  void AssignFormula(const std::string& source) { ChargeToGiveEquation_ = EffectFormula(source); }
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;

 private:
  EffectFormula ChargeToGiveEquation_{"0"};
};

}  // namespace Vantor::Powers
