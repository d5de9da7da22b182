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

float RunnerScoreKeeper::GetMetricMultiplierValue(MetricType metric) const {
  switch (metric) {
    case MetricType::SoftCurrency: return Settings_->SoftCurrencyMetricMultiplier.BaseValue;
    case MetricType::HardCurrency: return Settings_->HardCurrencyMetricMultiplier.BaseValue;
    case MetricType::Distance: return Settings_->DistanceMetricMultiplier.BaseValue;
    case MetricType::Pickups: return Settings_->PickupsMetricMultiplier.BaseValue;
    case MetricType::Enemies: return Settings_->EnemiesScoreMultiplier.BaseValue;
    case MetricType::Points: break;
  }
  throw NotImplemented("Missing the value lookup for MetricType Points");
}

int RunnerScoreKeeper::GetScoreContribution(MetricType metric, int change) const {
  return FloorToInt(GetMetricMultiplierValue(metric) * static_cast<float>(change));
}

void RunnerScoreKeeper::UpdateScore(MetricType metric, int change) {
  if (change < 1) return;
  const float worth = GetMetricMultiplierValue(metric) * static_cast<float>(change);
  CurrentScore += FloorToInt(worth * PlayerScoreMultiplier() * Settings_->GlobalScoreMultiplier.BaseValue);
}

}  // namespace Ostrel::Nembra::RunnerMode
