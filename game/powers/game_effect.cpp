/*
 * Prepares and evaluates the equation behind an effect's formula. Evaluate gets its equation from
 * With, so both follow the same choice between a shared and a separate one.
 */
#include "game/powers/game_effect.h"

#include <cmath>

#include "engine/errors/errors.h"

namespace Ostrel::Nembra::RunnerMode {

std::string_view NameOf(const IGameEffect& effect) { return PartTypeOf(effect).Type.Name; }

std::shared_ptr<KeywordsEquation> EffectFormula::With(const KeywordResolver& parameters) const {
  if (parameters) {
    // Adding keywords changes the equation, so it needs its own copy; in plain_ they would leak
    // into other activations.
    auto equation = std::make_shared<KeywordsEquation>(source_);
    equation->AddAdditionalKeywords(parameters);
    return equation;
  }
  if (!plain_) plain_ = std::make_shared<KeywordsEquation>(source_);
  return plain_;
}

float EffectFormula::Evaluate(const KeywordResolver& parameters, float input) const {
  const float value = With(parameters)->Evaluate(input);
  // Only NaN is refused here; an infinite result is returned.
  if (std::isnan(value)) throw InvalidOperation("'" + source_ + "' gives no number");
  return value;
}

void TakesFormula::Describe(TypeBuilder<TakesFormula>& type) { type.Field("Formula", &TakesFormula::Formula_); }

}  // namespace Ostrel::Nembra::RunnerMode
