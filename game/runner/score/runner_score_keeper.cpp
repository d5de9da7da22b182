/*
 * Turns counted changes into score, using multipliers that can be modified during play. The
 * constructor makes an operation target for each configured number, and the getters read the
 * current value of these targets at each call. UpdateScore changes the total, while
 * GetScoreContribution only answers what a change is worth by its metric.
 */
#include "game/runner/score/runner_score_keeper.h"

#include "engine/errors/errors.h"
#include "engine/text/numbers.h"

namespace Ostrel::Nembra::RunnerMode {

void ScoreKeeperSettings::Describe(TypeBuilder<ScoreKeeperSettings>& type) {
  type.Base<ModifiableOperationsProvider>()
      .Field("DistanceMetricMultiplier", &ScoreKeeperSettings::DistanceMetricMultiplier)
      .Field("SoftCurrencyMetricMultiplier", &ScoreKeeperSettings::SoftCurrencyMetricMultiplier)
      .Field("HardCurrencyMetricMultiplier", &ScoreKeeperSettings::HardCurrencyMetricMultiplier)
      .Field("PickupsMetricMultiplier", &ScoreKeeperSettings::PickupsMetricMultiplier)
      .Field("EnemiesScoreMultiplier", &ScoreKeeperSettings::EnemiesScoreMultiplier)
      .Field("GlobalScoreMultiplier", &ScoreKeeperSettings::GlobalScoreMultiplier)
      .Field("PlayerScoreMultiplier", &ScoreKeeperSettings::PlayerScoreMultiplier);
}

// ScoreMultipliers_ must be declared before the targets in the class, because members are built in
// that order and it generates each of them.
RunnerScoreKeeper::RunnerScoreKeeper(const ScoreKeeperSettings& settings)
    : ScoreMultipliers_(settings),
      distance_(ScoreMultipliers_.GenerateOperationTarget(settings.DistanceMetricMultiplier)),
      softCurrency_(ScoreMultipliers_.GenerateOperationTarget(settings.SoftCurrencyMetricMultiplier)),
      hardCurrency_(ScoreMultipliers_.GenerateOperationTarget(settings.HardCurrencyMetricMultiplier)),
      pickups_(ScoreMultipliers_.GenerateOperationTarget(settings.PickupsMetricMultiplier)),
      global_(ScoreMultipliers_.GenerateOperationTarget(settings.GlobalScoreMultiplier)),
      player_(ScoreMultipliers_.GenerateOperationTarget(settings.PlayerScoreMultiplier)),
      enemies_(ScoreMultipliers_.GenerateOperationTarget(settings.EnemiesScoreMultiplier)) {}

float RunnerScoreKeeper::GetMetricMultiplierValue(MetricType metric) const {
  switch (metric) {
    case MetricType::SoftCurrency: return softCurrency_->Value();
    case MetricType::HardCurrency: return hardCurrency_->Value();
    case MetricType::Distance: return distance_->Value();
    case MetricType::Pickups: return pickups_->Value();
    case MetricType::Enemies: return enemies_->Value();
    case MetricType::Points: break;
  }
  // Points has no multiplier of its own, so asking for it ends here, through UpdateScore with a
  // positive change and GetScoreContribution too.
  throw NotImplemented("Missing the value lookup for MetricType Points");
}

int RunnerScoreKeeper::GetScoreContribution(MetricType metric, int change) const {
  // Uses the multiplier of the metric alone and rounds down: 3 coins at 2.5 give 7.5, so 7.
  return FloorToInt(GetMetricMultiplierValue(metric) * static_cast<float>(change));
}

void RunnerScoreKeeper::UpdateScore(MetricType metric, int change) {
  // Zero and negative changes end here, so spent coins never lower the score.
  if (change < 1) return;
  const float worth = GetMetricMultiplierValue(metric) * static_cast<float>(change);
  // Rounds once, after all factors: 3 coins at 2.5 with a player factor of 1.5 and a global factor
  // of 1 make 11.25, so 11. Rounding the 7.5 first would give only 10.
  CurrentScore += FloorToInt(worth * PlayerScoreMultiplier() * GlobalScoreMultiplier());
}

}  // namespace Ostrel::Nembra::RunnerMode
