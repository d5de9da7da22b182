#include "game/powers/values/game_value_effects.h"

#include <algorithm>
#include <cmath>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "game/powers/key_value_text.h"

namespace Vantor::Powers {
namespace {

IGameVariable* FindTarget(const std::string& name) {
  IGameVariable* const found = GlobalGameValues::TryGet(GlobalGameValues::TableIndexOf(name));
  if (!found) LogError("[BuffHelper] Failed to modify: '" + name + "'.");
  return found;
}

// A formula that is being evaluated. It may read variables that are modified by formulas, too; the depth is limited,
// because the work multiplies with each level. If it reads its own variable, it gets its own input.
struct Computation {
  Computation(const IGameVariable& variable, float input) : Variable(variable), Input(input) { Latest = this; }
  ~Computation() { Latest = Outer; }

  const IGameVariable& Variable;
  const float Input;
  const Computation* const Outer = Latest;

  static constexpr int Deepest = 3;
  inline static const Computation* Latest = nullptr;
};

// Both the modifier in the variable's chain and the instance data that removes it at the end.
class FormulaModifier final : public AbstractGameValueModifier<float>,
                              public IGameEffectInstanceData,
                              public std::enable_shared_from_this<FormulaModifier> {
 public:
  FormulaModifier(const IGameEffect& effect, IGameVariable& variable, std::shared_ptr<KeywordsEquation> formula)
      : AbstractGameValueModifier(&effect, GlobalGameValues::RunnerGameLifetimeGroup),
        variable_(variable),
        formula_(std::move(formula)) {}

  void Apply(const IGameEffect& effect) {
    formula_->Evaluate(1);  // a broken formula throws here, and not each time that the variable is read
    if (auto* const number = dynamic_cast<GameVariable<float>*>(&variable_)) {
      link_ = UniqueId();
      number->AddModifier(shared_from_this());
    } else if (auto* const whole = dynamic_cast<GameVariable<int>*>(&variable_)) {
      const auto rounded = std::make_shared<FloatModifierWithRoundToIntResult>(shared_from_this(), Source());
      link_ = rounded->UniqueId();
      whole->AddModifier(rounded);
    } else {
      throw InvalidOperation(
          Format("Failed to apply effect '{0}', value '{1}' is type '{2}' expected '<float>' or '<int>'",
                 NameOf(effect), variable_.Name(), variable_.TypeName()));
    }
  }
  void Deactivate() override { variable_.RemoveModifierWithID(link_); }

  float Modify(const float& input) override {
    int depth = 0;
    for (const Computation* outer = Computation::Latest; outer; outer = outer->Outer, ++depth) {
      if (&outer->Variable == &variable_) return outer->Input;
    }
    if (depth >= Computation::Deepest) return input;
    const Computation now(variable_, input);
    const float value = formula_->Evaluate(input);
    return std::isfinite(value) ? value : input;
  }

 private:
  IGameVariable& variable_;  // never deleted while the game runs
  std::shared_ptr<KeywordsEquation> formula_;
  Guid link_;
};

}  // namespace

// ---- while a power lasts ----

void ModifyGameValueEffect::Describe(TypeBuilder<ModifyGameValueEffect>& type) {
  type.Field("ValueToModify", &ModifyGameValueEffect::ValueToModify)
      .Field("GlobalVariableEquation", &ModifyGameValueEffect::GlobalVariableEquation)
      .Field("Permanent", &ModifyGameValueEffect::Permanent);
}

float ModifyGameValueEffect::AddsTo(std::string_view variable) const {
  if (!EqualsIgnoringCase(ValueToModify, variable)) return 0;
  try {
    return GlobalVariableEquation.Evaluate({});
  } catch (const InvalidOperation&) {
    return 0;  // Activate reports the error
  }
}

std::shared_ptr<const IGameEffect> ModifyGameValueEffect::Parse(std::string_view keyword, const std::string& value) {
  for (const std::string_view start : {"SET_", "MOD_"}) {
    if (StartsWithIgnoringCase(keyword, start)) keyword.remove_prefix(start.size());
  }
  if (!GlobalGameValues::HasBeenDefined(keyword)) return nullptr;
  auto effect = std::make_shared<ModifyGameValueEffect>();
  effect->ValueToModify = keyword;
  effect->GlobalVariableEquation = EffectFormula(value);
  return effect;
}

std::shared_ptr<IGameEffectInstanceData> ModifyGameValueEffect::Activate(Power&,
                                                                         const KeywordResolver& parameters) const {
  IGameVariable* const variable = FindTarget(ValueToModify);
  if (!variable) return nullptr;
  const auto modifier = std::make_shared<FormulaModifier>(*this, *variable, GlobalVariableEquation.With(parameters));
  modifier->Apply(*this);
  return Permanent ? nullptr : modifier;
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
  if (!keyword.starts_with(Prefix)) return nullptr;
  keyword.remove_prefix(Prefix.size());
  if (!GlobalGameValues::HasBeenDefined(keyword)) return nullptr;
  auto effect = std::make_shared<OverwriteGameValueBaseValueEffect>();
  effect->ValueToModify = keyword;
  effect->GlobalVariableEquation = EffectFormula(value);
  if (Contains(value, ",")) {
    const KeyValueText values(value);
    if (const std::string* const equation = values.Find("Equation")) {
      effect->GlobalVariableEquation = EffectFormula(*equation);
    }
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
  auto* const variable = dynamic_cast<GameVariable<float>*>(FindTarget(ValueToModify));
  if (!variable) return nullptr;
  const float value = GlobalVariableEquation.Evaluate(parameters, variable->GetBaseValue());
  if (!std::isfinite(value)) throw InvalidOperation("'" + GlobalVariableEquation.Source() + "' gives no number");
  variable->SetBaseValue(std::max(MinValue, std::min(value, MaxValue)));
  return nullptr;
}

}  // namespace Vantor::Powers
