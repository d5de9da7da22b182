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

// Changes the danger level by that many stars: {"effect": "RaiseCombatDangerStarLevel", "formula": "-1"}
class RaiseCombatDangerStarLevelEffect final : public IGameEffect {
 public:
  static void Describe(TypeBuilder<RaiseCombatDangerStarLevelEffect>& type);
  void AssignFormula(const std::string& source) { Formula_ = EffectFormula(source); }
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;

 private:
  EffectFormula Formula_;
};

// Sets the danger level: {"effect": "SetCombatDangerStarLevel", "formula": "5"}. "$input" is the level now.
class SetCombatDangerStarLevelEffect final : public IGameEffect {
 public:
  static void Describe(TypeBuilder<SetCombatDangerStarLevelEffect>& type);
  void AssignFormula(const std::string& source) { Formula_ = EffectFormula(source); }
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;

 private:
  EffectFormula Formula_;
};

}  // namespace Vantor::Powers
