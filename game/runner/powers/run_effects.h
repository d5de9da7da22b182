#pragma once
#include "game/runner/powers/apply_to_runner_effect.h"

namespace Vantor::Powers {

// Makes the runner faster or slower from now on: {"effect": "SetRunSpeed", "formula": "$input * 0.85"}. "$input" is the
// speed without other powers, in metres a second.
class SetRunSpeedEffect final : public IApplyToRunnerEffect, public TakesFormula {
 protected:
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const override;
};

// {"effect": "AddScore", "formula": "100"}. "$input" is the score.
class AddScoreEffect final : public IGameEffect, public TakesFormula {
 public:
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;
};

// Changes the danger level by that many stars: {"effect": "RaiseCombatDangerStarLevel", "formula": "-1"}
class RaiseCombatDangerStarLevelEffect final : public IGameEffect, public TakesFormula {
 public:
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;
};

// Sets the danger level to 5 if the formula gives 5 or more, and else to 0: {"effect": "SetCombatDangerStarLevel",
// "formula": "5"}. "$input" is the current level.
class SetCombatDangerStarLevelEffect final : public IGameEffect, public TakesFormula {
 public:
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;
};

}  // namespace Vantor::Powers
