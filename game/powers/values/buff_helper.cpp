#include "game/powers/values/buff_helper.h"

#include <cmath>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/text/format.h"

namespace Vantor::Powers {
namespace {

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
    Log("[BuffHelper] Added modifier " + link_.ToString());
  }
  void Deactivate() override {
    Log("[BuffHelper] Removed modifier " + link_.ToString());
    variable_.RemoveModifierWithID(link_);
  }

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

std::shared_ptr<IGameEffectInstanceData> BuffHelper::Buff(const std::string& target, const std::string& equationString,
                                                          const IGameEffect& causedBy) {
  if (IGameVariable* const variable = GlobalGameValues::TryGet(GlobalGameValues::TableIndexOf(target))) {
    return StackEquationModification(*variable, std::make_shared<KeywordsEquation>(equationString), causedBy);
  }
  LogError(Format("[BuffHelper] Failed to modify: '{0}'. Equation was: '{1}'", target, equationString));
  return nullptr;
}

std::shared_ptr<IGameEffectInstanceData> BuffHelper::StackEquationModification(
    IGameVariable& gameValue, std::shared_ptr<KeywordsEquation> equation, const IGameEffect& causedBy) {
  const auto modifier = std::make_shared<FormulaModifier>(causedBy, gameValue, std::move(equation));
  modifier->Apply(causedBy);
  return modifier;
}

GameVariable<float>* BuffHelper::TryGetExistingVariable(std::string_view id) {
  return GlobalGameValues::TryGet<float>(GlobalGameValues::TableIndexOf(id));
}

}  // namespace Vantor::Powers
