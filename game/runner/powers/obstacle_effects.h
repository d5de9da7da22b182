#pragma once
#include "framework/effects/fx.h"
#include "game/runner/lookout/hazard_flags.h"
#include "game/runner/powers/apply_to_runner_effect.h"

namespace Vantor::Powers {

// Removes the obstacles up to a number of metres ahead, or all obstacles if there is no formula:
//   {"effect": "DestroyObstacles", "formula": "60"}
class DestroyObstaclesEffect final : public IApplyToRunnerEffect {
 public:
  static void Describe(TypeBuilder<DestroyObstaclesEffect>& type);
  void AssignFormula(const std::string& source) { DistanceFormula_ = EffectFormula(source); }

 protected:
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const override;

 private:
  EffectFormula DistanceFormula_;
};

// The runner breaks obstacles that he runs into.
class EnableObstacleBreakPerkEffect final : public IGameEffect {
 public:
  static void Describe(TypeBuilder<EnableObstacleBreakPerkEffect>& type);
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;

 private:
  // Settings files may have these values, but nothing uses them: the effect lasts as long as its power.
  float Duration_ = 0, CooldownTime_ = 0, FXBeginAtPercentage_ = 0;
  int CoinsToGive_ = 0;
  Ref<FX> FX_;
};

// Turns hazards into coins for some seconds and back, until the end of the run.
// {"effect": "EnableHazardsToCoins", "formula": "CoinMultiplier=3,Interval=4,Duration=7"}
class EnableHazardsToCoinsEffect final : public IApplyToRunnerEffect {
 public:
  static void Describe(TypeBuilder<EnableHazardsToCoinsEffect>& type);
  void AssignFormula(const std::string& source);

 protected:
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const override;

 private:
  HazardFlags::Hazards HazardTypes_ = HazardFlags::All;
  float CoinMultiplier_ = 1;  // coins for each hazard
  float Interval_ = 1, Duration_ = 1;  // seconds as hazards, and as coins
};

}  // namespace Vantor::Powers
