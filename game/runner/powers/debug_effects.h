#pragma once
#include "game/names.h"
#include "game/powers/game_effect.h"

namespace Vantor::Powers {

// Shows a text ahead of the runner, and in the log: {"effect": "DebugPrint", "formula": "It works"}
class DebugPrintEffect final : public IGameEffect {
 public:
  void AssignFormula(const std::string& source) { text_ = source; }
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;
  static void DisplayString(const std::string& text);

 private:
  std::string text_;
};

// The same with a number: {"effect": "DebugPrintValue", "formula": "$ScoreMultiplier * 2"}
class DebugPrintValueEffect final : public IGameEffect, public TakesFormula {
 public:
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;
};

}  // namespace Vantor::Powers
