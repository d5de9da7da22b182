#pragma once
#include "game/runner/powers/apply_to_runner_effect.h"

namespace Vantor::Powers {

// Clears the road of obstacles, so many metres ahead; without a number of all: {"effect": "DestroyObstacles",
// "formula": "60"}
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

// The runner breaks what it runs into.
class EnableObstacleBreakPerkEffect final : public IGameEffect {
 public:
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;
};

}  // namespace Vantor::Powers
