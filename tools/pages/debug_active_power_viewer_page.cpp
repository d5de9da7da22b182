/*
 * Builds a debug page that lists the active powers with their stack levels, then the variables
 * with their present values. Pressing a power starts a coroutine that fetches the table of powers,
 * finds the rows with the same name and describes each effect in a line. ValueNow turns a variable
 * into text for both the list and those descriptions.
 */
#include <algorithm>
#include <cmath>

#include "engine/text/format.h"
#include "engine/text/text.h"
#include "framework/values/global_game_values.h"
#include "game/powers/active_powers.h"
#include "game/powers/key_value_text.h"
#include "game/powers/power.h"
#include "game/powers/rows/fetch_powers.h"
#include "game/runner/powers/sub_power_effects.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "tools/pages/debug_pages.h"

namespace Vantor::Tools {

// Tries float, then int, by pointer casts that give null on a mismatch. The last cast is to a
// reference, so a variable that is not a string either throws std::bad_cast.
static std::string ValueNow(const IGameVariable& variable) {
  if (auto* const number = dynamic_cast<const GameVariable<float>*>(&variable))
    return Format("{0:0.##}", number->Value());
  if (auto* const whole = dynamic_cast<const GameVariable<int>*>(&variable)) return std::to_string(whole->Value());
  return dynamic_cast<const GameVariable<std::string>&>(variable).Value();
}

// What one effect of a power changes: a variable, another power, or the class that does the work.
static std::string Explain(const Powers::StatConfig& line) {
  std::string_view name = line.effect;
  // Shortens only the view; line.effect stays whole for the fallback text. "MOD_Speed" is looked
  // up as "Speed".
  for (const std::string_view start : {"SET_", "MOD_"}) {
    if (StartsWithIgnoringCase(name, start)) name.remove_prefix(start.size());
  }
  if (const IGameVariable* const variable = GlobalGameValues::TryGet(GlobalGameValues::TableIndexOf(name)))
    return Format("MOD:{0} EQ:{1} Current:{2}", name, line.formula, ValueNow(*variable));
  // Reached only if no variable has this name. Effects other than a sub power are shown as they
  // are written.
  if (!EqualsIgnoringCase(name, "ActivateSubPower")) return line.effect + " " + line.formula;
  const Powers::KeyValueText values(line.formula);
  const std::string* const power = values.Find("Power");
  const Powers::SubPowerConditions conditions(values);
  // A status condition goes before a trigger if both are set.
  const std::string condition = conditions.Status    ? conditions.Status->GetDebugString()
                                : conditions.Trigger ? conditions.Trigger->GetDebugString()
                                                     : "Unconditional";
  return Format("Condition:'{0}' SubPower:'{1}'", condition, power ? *power : "");
}

// Takes the shared_ptr by value: the coroutine's copy keeps the power alive across the wait below,
// even if it ends meanwhile.
static Task<> Explain(std::shared_ptr<Power> power) {
  // The share is clamped before it is rounded, so 0.456 gives 46% and 1.2 gives 100%.
  std::string words =
      Format("Power '{0}' Info: \n{1}% remaining", power->Row().GetDisplayName(),
             static_cast<int>(std::round(std::clamp(power->Timer().PercentRemaining(), 0.f, 1.f) * 100)));
  auto table = co_await Powers::FetchPowersUtility::Fetch();  // active effects do not keep their formulas
  // Without a fetched table a default one stands in, so that the loop has something to walk and
  // the first lines are still shown.
  if (!table) table.emplace();
  for (const Powers::PowerDataDeserialized& row : table->powers) {
    // The loop goes on after a match, so several rows of one name are all listed.
    if (row.Name != power->Row().Name) continue;
    words += Format("\n{0} Effects:", row.Stats.size());
    for (const Powers::StatConfig& line : row.Stats) {
      words += "\n- ";
      try {
        words += Explain(line);
      } catch (const std::exception& error) {  // the others still hold
        words += error.what();
      }
    }
  }
  Say(words);
}

static void ShowActivePowers(DebugRows& rows) {
  std::vector<std::shared_ptr<Power>> powers;
  IRunnerGameLifetime::ActivePowers()->GetAllActivePowers(powers);
  for (const auto& power : powers) {
    rows.Button(Format("{0} ×{1}", power->Row().GetDisplayName(), power->CurrentStackLevel()),
                [power] { return Explain(power); });
  }
  rows.Section("Variables that powers change");
  for (const IGameVariable* variable : GlobalGameValues::GetAllVariables()) {
    // Hands over a function that reads the value when called. It holds a plain pointer, so the
    // variable must outlive the row.
    rows.Fact(variable->Name(), [variable] {
      const int modifiers = variable->GetModifierCount();
      return ValueNow(*variable) + (modifiers ? Format(" ({0} modifiers)", modifiers) : "");
    });
  }
}

const DebugPage DebugActivePowerViewerPage{"Debug Active Powers Viewer", &ShowActivePowers, &IsInRun, true};

}  // namespace Vantor::Tools
