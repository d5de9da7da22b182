/*
 * Turns a value or a share into a score multiplier by means of a list of brackets, and describes
 * these lists to the type system. Both lookups use the same search, which stops at the first
 * bracket that accepts the number, so brackets must be listed by ascending threshold. The lookups
 * differ only in which bracket gets a number that equals a threshold.
 */
#include "game/run/score/score_multipliers_settings.h"

namespace Vantor {

void ScoreMultiplierBrackets::Bracket::Describe(TypeBuilder<Bracket>& type) {
  type.Field("MultiplierValue", &Bracket::MultiplierValue)
      .Field("ThresholdToNextBracket", &Bracket::ThresholdToNextBracket);
}

void ScoreMultiplierBrackets::Describe(TypeBuilder<ScoreMultiplierBrackets>& type) {
  type.Field("MultiplierBrackets", &ScoreMultiplierBrackets::MultiplierBrackets);
}

void ScoreMultiplierPercentBrackets::Bracket::Describe(TypeBuilder<Bracket>& type) {
  type.Field("MultiplierValue", &Bracket::MultiplierValue)
      .Field("PercentThresholdToNextBracket", &Bracket::PercentThresholdToNextBracket,
             "PercentileThresholdToNextBracket");
}

void ScoreMultiplierPercentBrackets::Describe(TypeBuilder<ScoreMultiplierPercentBrackets>& type) {
  type.Field("MultiplierBrackets", &ScoreMultiplierPercentBrackets::MultiplierBrackets);
}

void ScoreMultipliersSettings::Describe(TypeBuilder<ScoreMultipliersSettings>& type) {
  type.Field("PositiveElevation", &ScoreMultipliersSettings::PositiveElevation)
      .Field("NegativeElevation", &ScoreMultipliersSettings::NegativeElevation)
      .Field("SlideUnderObstacle", &ScoreMultipliersSettings::SlideUnderObstacle)
      .Field("JumpOverObstacle", &ScoreMultipliersSettings::JumpOverObstacle)
      .Field("Speed", &ScoreMultipliersSettings::Speed)
      .Field("Chain", &ScoreMultipliersSettings::Chain);
}

// Values above the last threshold belong to the last bracket.
template <class Bracket, class Holds>
static float MultiplierOf(const std::vector<Bracket>& brackets, Holds holds) {
  for (const Bracket& bracket : brackets) {
    if (holds(bracket)) return bracket.MultiplierValue;
  }
  // The threshold of the last bracket has no effect, since its multiplier is returned whether it
  // holds or not. An empty list gives 0, not a neutral 1.
  return brackets.empty() ? 0 : brackets.back().MultiplierValue;
}

float ScoreMultiplierBrackets::GetBracketMultiplier(float value) const {
  // The threshold is exclusive: with thresholds 10 and 20 and multipliers 1 and 2, a value of 9
  // gives 1, while 10 and 25 give 2.
  return MultiplierOf(MultiplierBrackets, [=](const Bracket& b) { return value < b.ThresholdToNextBracket; });
}

float ScoreMultiplierPercentBrackets::GetBracketMultiplier(float share) const {
  // Here the threshold is inclusive: with thresholds 0.5 and 1, a share of exactly 0.5 still
  // belongs to the first bracket.
  return MultiplierOf(MultiplierBrackets, [=](const Bracket& b) { return share <= b.PercentThresholdToNextBracket; });
}

}  // namespace Vantor
