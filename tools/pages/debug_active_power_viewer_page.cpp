#include <cmath>

#include "engine/data/json_text.h"
#include "engine/data/shared_part.h"
#include "engine/text/format.h"
#include "framework/values/global_game_values.h"
#include "game/powers/active_powers.h"
#include "game/powers/power.h"
#include "game/runner/runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "tools/pages/debug_pages.h"

namespace Vantor::Tools {

static void Explain(const Power& power) {
  const auto& effects = power.Row().AdvancedPowerEffects;
  std::string words = Format("Power '{0}' Info: \n{1}% remaining\n{2} Effects:", power.Row().GetDisplayName(),
                             static_cast<int>(std::round(power.Timer().PercentRemaining() * 100)), effects.size());
  for (const auto& effect : effects) words += "\n- " + ToJson(effect);
  Say(words);
}

static std::string ValueNow(const IGameVariable& variable) {
  if (auto* const number = dynamic_cast<const GameVariable<float>*>(&variable))
    return Format("{0:0.##}", number->Value());
  if (auto* const whole = dynamic_cast<const GameVariable<int>*>(&variable)) return std::to_string(whole->Value());
  return dynamic_cast<const GameVariable<std::string>&>(variable).Value();
}

static void ShowActivePowers(DebugRows& rows) {
  std::vector<std::shared_ptr<Power>> powers;
  IRunnerGameLifetime::ActivePowers()->GetAllActivePowers(powers);
  for (const auto& power : powers) {
    rows.Button(Format("{0} ×{1}", power->Row().GetDisplayName(), power->CurrentStackLevel()),
                [power] { Explain(*power); });
  }
  const auto& perks = IRunnerGameLifetime::ActiveInstancePawn()->PerksChosenOnRun();
  if (!perks.empty()) rows.Section("Perks chosen in this run");
  for (const std::string& perk : perks) rows.Fact(perk, "");
  rows.Section("Variables that powers change");
  for (const IGameVariable* variable : GlobalGameValues::GetAllVariables()) {
    rows.Fact(variable->Name(), [variable] {
      const int modifiers = variable->GetModifierCount();
      return ValueNow(*variable) + (modifiers ? Format(" ({0} modifiers)", modifiers) : "");
    });
  }
}

const DebugPage DebugActivePowerViewerPage{"Debug Active Powers Viewer", &ShowActivePowers, &IsInRun};

}  // namespace Vantor::Tools
