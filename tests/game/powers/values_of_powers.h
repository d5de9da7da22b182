/*
 * Joins the global game variables that hold a value or a modifier with the shields, invincibility
 * and two tints of one runner into a single text. Two such texts differ as soon as one of these
 * has changed.
 */
#pragma once
#include "engine/rendering/mesh_renderer.h"
#include "engine/text/format.h"
#include "framework/values/global_game_values.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

// Everything that powers may change while they are active, as text, to compare before and after.
inline std::string ValuesOfPowers(const RunnerPawnExtension& runner) {
  std::string all;
  for (const IGameVariable* variable : GlobalGameValues::GetAllVariables()) {
    const auto* const number = dynamic_cast<const GameVariable<float>*>(variable);
    const float value = number ? number->Value() : 0;
    // A variable of zero still appears while it has modifiers. Variables that are not float count
    // as zero, so only modifiers bring them in.
    if (variable->GetModifierCount() || value) {
      all += Format("{0} {1} ({2}), ", variable->Name(), value, variable->GetModifierCount());
    }
  }
  const auto& look = runner.Owner().FindInChildren<FigureRenderer>()->OwnMaterial().Values;
  return all + Format("shields {0}, invincible {1}, tints {2} {3}", runner.Shields.AllShields().size(),
                      runner.PawnHealth().HasInvincibilityOfType(InvincibilityType::NoDamage),
                      look.Colour("_TintColor").Text(), look.Colour("_FresnelColor").Text());
}

}  // namespace Vantor
