#pragma once
#include "game/runner/powers/apply_to_runner_effect.h"

namespace Vantor::Powers {

// Makes the runner faster or slower from now on: {"effect": "SetRunSpeed", "formula": "$input * 0.85"}. "$input" is the
// speed without other powers, in metres a second.
class SetRunSpeedEffect final : public IApplyToRunnerEffect {
 public:
  static void Describe(TypeBuilder<SetRunSpeedEffect>& type);
  void AssignFormula(const std::string& source) { Formula_ = EffectFormula(source); }

 protected:
  std::shared_ptr<IGameEffectInstanceData> ActivateOn(RunnerPawnExtension& runner, Power& power,
                                                      const KeywordResolver& parameters) const override;

 private:
  EffectFormula Formula_;
};

// {"effect": "AddScore", "formula": "100"}. "$input" is the score.
class AddScoreEffect final : public IGameEffect {
 public:
  static void Describe(TypeBuilder<AddScoreEffect>& type);
  void AssignFormula(const std::string& source) { Formula_ = EffectFormula(source); }
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;

 private:
  EffectFormula Formula_;
};

// More stars, or fewer: {"effect": "RaiseCombatDangerStarLevel", "formula": "-1"}
class RaiseCombatDangerStarLevelEffect final : public IGameEffect {
 public:
  static void Describe(TypeBuilder<RaiseCombatDangerStarLevelEffect>& type);
  void AssignFormula(const std::string& source) { Formula_ = EffectFormula(source); }
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;

 private:
  EffectFormula Formula_;
};

// So many stars: {"effect": "SetCombatDangerStarLevel", "formula": "5"}. "$input" is how many there are.
class SetCombatDangerStarLevelEffect final : public IGameEffect {
 public:
  static void Describe(TypeBuilder<SetCombatDangerStarLevelEffect>& type);
  void AssignFormula(const std::string& source) { Formula_ = EffectFormula(source); }
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;

 private:
  EffectFormula Formula_;
};

}  // namespace Vantor::Powers
