#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "game/names.h"
#include "game/powers/game_effect.h"

namespace Vantor::Powers {

// Lets effects change game variables by formulas. "$input" in a formula is the variable's value without this change.
// The change lasts until the returned data is deactivated, at most for the run.
struct BuffHelper {
  // Without such a variable: logs an error and returns null.
  static std::shared_ptr<IGameEffectInstanceData> Buff(const std::string& target, const std::string& equationString,
                                                       const IGameEffect& causedBy);
  // Throws InvalidOperation if the variable is a text, or if Evaluate of the formula does.
  static std::shared_ptr<IGameEffectInstanceData> StackEquationModification(IGameVariable& gameValue,
                                                                            std::shared_ptr<KeywordsEquation> equation,
                                                                            const IGameEffect& causedBy);
  static GameVariable<float>* TryGetExistingVariable(std::string_view id);  // null if missing
};

}  // namespace Vantor::Powers
