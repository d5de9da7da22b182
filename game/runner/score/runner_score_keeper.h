#pragma once
#include "game/powers/modifiable_operations.h"
#include "game/track/runner/score_keeper.h"

namespace Ostrel::Nembra::RunnerMode {

// Points for coins, metres, gifts and guards, before powers.
class ScoreKeeperSettings final : public ModifiableOperationsProvider {
 public:
  static void Describe(TypeBuilder<ScoreKeeperSettings>& type);

  ModifiableAttributeConfiguration DistanceMetricMultiplier;  // points for each metre
  ModifiableAttributeConfiguration SoftCurrencyMetricMultiplier, HardCurrencyMetricMultiplier;  // points for each coin
  ModifiableAttributeConfiguration PickupsMetricMultiplier;  // points for each gift
  ModifiableAttributeConfiguration EnemiesScoreMultiplier;  // factor for the points for guards
  ModifiableAttributeConfiguration GlobalScoreMultiplier, PlayerScoreMultiplier;  // factors for all points
};

class RunnerScoreKeeper : public ScoreKeeper {
 public:
  explicit RunnerScoreKeeper(const ScoreKeeperSettings& settings) : Settings_(&settings) {}

  float GetMetricMultiplierValue(MetricType metric) const override;
  void UpdateScore(MetricType metric, int change) override;
  int GetScoreContribution(MetricType metric, int change) const override;
  void Reset() override { CurrentScore = 0; }
  float PlayerScoreMultiplier() const override { return Settings_->PlayerScoreMultiplier.BaseValue; }
  // Factor for the points of every runner.
  float GlobalScoreMultiplier() const { return Settings_->GlobalScoreMultiplier.BaseValue; }

 private:
  Ref<const ScoreKeeperSettings> Settings_;
};

}  // namespace Ostrel::Nembra::RunnerMode
