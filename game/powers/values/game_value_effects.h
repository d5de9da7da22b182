#pragma once
#include <limits>
#include <string>

#include "game/names.h"
#include "game/powers/game_effect.h"

namespace Vantor::Powers {

// Changes a game variable while its power lasts: {"effect": "MOD_ScoreMultiplier", "formula": "$input + 2"}. "SET_" and
// the name alone mean the same. Such modifiers work one after another, each on what the former gave.
class ModifyGameValueEffect final : public IGameEffect {
 public:
  static void Describe(TypeBuilder<ModifyGameValueEffect>& type);
  static std::shared_ptr<const IGameEffect> Parse(std::string_view keyword, const std::string& value);

  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;
  float AddsTo(std::string_view variable) const;  // what it makes of 0; 0 when it changes another variable

 private:
  std::string ValueToModify;
  EffectFormula GlobalVariableEquation;  // "$input" is what the variable has without this effect
  bool Permanent = false;  // until the run ends
};

// Writes a new base value for the rest of the run: {"effect": "STORE_ExtraJumpCount", "formula": "$input + 1"}, or with
// limits: "Equation=$input * 2,Min=0,Max=10".
class OverwriteGameValueBaseValueEffect final : public IGameEffect {
 public:
  static void Describe(TypeBuilder<OverwriteGameValueBaseValueEffect>& type);
  static std::shared_ptr<const IGameEffect> Parse(std::string_view keyword, const std::string& value);

  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;

 private:
  std::string ValueToModify;
  EffectFormula GlobalVariableEquation;  // "$input" is the old base value
  float MinValue = std::numeric_limits<float>::lowest(), MaxValue = std::numeric_limits<float>::max();
};

}  // namespace Vantor::Powers
