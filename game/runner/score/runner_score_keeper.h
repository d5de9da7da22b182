#pragma once
#include "game/powers/modifiable_operations.h"
#include "game/track/runner/score_keeper.h"

namespace Ostrel::Nembra::RunnerMode {

// Points for coins, metres, gifts and guards, before anything changes them.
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
  explicit RunnerScoreKeeper(const ScoreKeeperSettings& settings);

  float GetMetricMultiplierValue(MetricType metric) const override;
  void UpdateScore(MetricType metric, int change) override;
  int GetScoreContribution(MetricType metric, int change) const override;
  void Reset() override { CurrentScore = 0; }
  float PlayerScoreMultiplier() const override { return player_->Value(); }
  // Factor for the points of every runner.
  float GlobalScoreMultiplier() const { return global_->Value(); }
  ModifiableOperations& ScoreMultipliers() { return ScoreMultipliers_; }  // change the numbers of ScoreKeeperSettings

 private:
  using Multiplier = std::shared_ptr<const ReadOnlyOperationTarget<float>>;
  ModifiableOperations ScoreMultipliers_;
  Multiplier distance_, softCurrency_, hardCurrency_, pickups_, global_, player_, enemies_;
};

// For tests whose subject needs a score keeper: the score stays as it is.
class FakeScoreKeeper final : public ScoreKeeper {
 public:
  float GetMetricMultiplierValue(MetricType) const override { return -1; }
  void UpdateScore(MetricType, int) override {}
  int GetScoreContribution(MetricType, int change) const override { return change; }
  void Reset() override {}
};

}  // namespace Ostrel::Nembra::RunnerMode
