#pragma once
#include <limits>
#include <string>

#include "game/names.h"
#include "game/powers/game_effect.h"

namespace Vantor::Powers {

// Changes a game variable while its power lasts: {"effect": "MOD_ScoreMultiplier", "formula": "$input + 2"}. The prefix
// "SET_" and the bare name mean the same. Several modifiers of a variable apply in turn, each to the result of the
// previous one.
class ModifyGameValueEffect final : public IGameEffect {
 public:
  static void Describe(TypeBuilder<ModifyGameValueEffect>& type);
  static std::shared_ptr<const IGameEffect> Parse(std::string_view keyword, const std::string& value);

  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;
  float AddsTo(std::string_view variable) const;  // result for an input of 0; 0 if the effect changes another variable

 private:
  std::string ValueToModify;
  EffectFormula GlobalVariableEquation;  // "$input" is the variable's value without this effect
  bool Permanent = false;  // stays until the run ends, not only until the power ends
};

// Sets a new base value for the rest of the run: {"effect": "STORE_ExtraJumpCount", "formula": "$input + 1"}, or with
// limits: "Equation=$input * 2,Min=0,Max=10".
class OverwriteGameValueBaseValueEffect final : public IGameEffect {
 public:
  static void Describe(TypeBuilder<OverwriteGameValueBaseValueEffect>& type);
  static std::shared_ptr<const IGameEffect> Parse(std::string_view keyword, const std::string& value);

  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;

 private:
  std::string ValueToModify;
  EffectFormula GlobalVariableEquation;  // "$input" is the previous base value
  float MinValue = std::numeric_limits<float>::lowest(), MaxValue = std::numeric_limits<float>::max();
};

}  // namespace Vantor::Powers
