/*
 * Two effects that change a game variable by a formula, each with a Parse for the keyword form and
 * an Activate that applies it. The first stacks its formula on the variable through BuffHelper and
 * hands back the data whose deactivation ends the change. The second computes one number and
 * stores it as the base value, so it leaves nothing to undo. In both, a missing variable is logged
 * and skipped, while a formula that fails throws InvalidOperation.
 */
#include "game/powers/values/game_value_effects.h"

#include <algorithm>
#include <cmath>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "game/powers/key_value_text.h"
#include "game/powers/values/buff_helper.h"

namespace Vantor::Powers {

static void LogMissing(const std::string& variable) { LogError("[BuffHelper] Failed to modify: '" + variable + "'."); }

// ---- while a power lasts ----

void ModifyGameValueEffect::Describe(TypeBuilder<ModifyGameValueEffect>& type) {
  type.Field("ValueToModify", &ModifyGameValueEffect::ValueToModify)
      .Field("GlobalVariableEquation", &ModifyGameValueEffect::GlobalVariableEquation)
      .Field("Permanent", &ModifyGameValueEffect::Permanent);
}

float ModifyGameValueEffect::AddsTo(std::string_view variable) const {
  // Evaluated without parameters and from 0, "$input + 2" gives 2 and "$input * 2" gives 0.
  if (!EqualsIgnoringCase(ValueToModify, variable)) return 0;
  try {
    return GlobalVariableEquation.Evaluate({});
  } catch (const InvalidOperation&) {
    return 0;  // Activate reports the error
  }
}

std::shared_ptr<const IGameEffect> ModifyGameValueEffect::Parse(std::string_view keyword, const std::string& value) {
  // Letter case does not matter here: "mod_ScoreMultiplier" becomes "ScoreMultiplier".
  for (const std::string_view start : {"SET_", "MOD_"}) {
    if (StartsWithIgnoringCase(keyword, start)) keyword.remove_prefix(start.size());
  }
  // Null for an undefined name, so a misspelt keyword creates no effect.
  if (!GlobalGameValues::HasBeenDefined(keyword)) return nullptr;
  auto effect = std::make_shared<ModifyGameValueEffect>();
  effect->ValueToModify = keyword;
  effect->GlobalVariableEquation = EffectFormula(value);
  return effect;
}

std::shared_ptr<IGameEffectInstanceData> ModifyGameValueEffect::Activate(Power&,
                                                                         const KeywordResolver& parameters) const {
  IGameVariable* const variable = GlobalGameValues::TryGet(GlobalGameValues::TableIndexOf(ValueToModify));
  if (!variable) return LogMissing(ValueToModify), nullptr;
  auto buff = BuffHelper::StackEquationModification(*variable, GlobalVariableEquation.With(parameters), *this);
  // Without the data the caller has nothing to deactivate, so the change stays for the run.
  return Permanent ? nullptr : buff;
}

// ---- for the rest of the run ----

void OverwriteGameValueBaseValueEffect::Describe(TypeBuilder<OverwriteGameValueBaseValueEffect>& type) {
  type.Field("ValueToModify", &OverwriteGameValueBaseValueEffect::ValueToModify)
      .Field("GlobalVariableEquation", &OverwriteGameValueBaseValueEffect::GlobalVariableEquation)
      .Field("MinValue", &OverwriteGameValueBaseValueEffect::MinValue)
      .Field("MaxValue", &OverwriteGameValueBaseValueEffect::MaxValue);
}

std::shared_ptr<const IGameEffect> OverwriteGameValueBaseValueEffect::Parse(std::string_view keyword,
                                                                            const std::string& value) {
  constexpr std::string_view Prefix = "STORE_";
  // Unlike the prefixes above, this one is required and its letter case matters.
  if (!keyword.starts_with(Prefix)) return nullptr;
  keyword.remove_prefix(Prefix.size());
  if (!GlobalGameValues::HasBeenDefined(keyword)) return nullptr;
  auto effect = std::make_shared<OverwriteGameValueBaseValueEffect>();
  effect->ValueToModify = keyword;
  effect->GlobalVariableEquation = EffectFormula(value);
  // Only a comma marks the form with keys. Without an "Equation" key the whole text stays the
  // formula.
  if (Contains(value, ",")) {
    const KeyValueText values(value);
    if (const std::string* const equation = values.Find("Equation")) {
      effect->GlobalVariableEquation = EffectFormula(*equation);
    }
    // A missing or unreadable number leaves the limit at its default.
    const auto limit = [&](const char* key, float none) {
      const std::string* const text = values.Find(key);
      return text ? ParseNumber<float>(*text).value_or(none) : none;
    };
    effect->MinValue = limit("Min", effect->MinValue);
    effect->MaxValue = limit("Max", effect->MaxValue);
  }
  return effect;
}

std::shared_ptr<IGameEffectInstanceData> OverwriteGameValueBaseValueEffect::Activate(
    Power&, const KeywordResolver& parameters) const {
  Log(Format("[OverwriteGameValueBaseValueEffect] Activate: Overwrite base value: '{0}', formula: '{1}'", ValueToModify,
             GlobalVariableEquation.Source()));
  GameVariable<float>* const variable = BuffHelper::TryGetExistingVariable(ValueToModify);
  if (!variable) return LogMissing(ValueToModify), nullptr;
  // Starts from the base value, so that modifiers active now are not stored with it.
  const float value = GlobalVariableEquation.Evaluate(parameters, variable->GetBaseValue());
  // Must come before the limits, which would hide the error: infinity would become MaxValue, and
  // NaN would become MinValue.
  if (!std::isfinite(value)) throw InvalidOperation("'" + GlobalVariableEquation.Source() + "' gives no number");
  // With limits 0 and 10, a base value of 6 and "$input * 2" give 12, stored as 10.
  variable->SetBaseValue(std::max(MinValue, std::min(value, MaxValue)));
  return nullptr;
}

}  // namespace Vantor::Powers
