#pragma once
#include <array>
#include <functional>

#include "framework/boot/scriptable_coroutine.h"
#include "framework/events/game_event_data.h"
#include "framework/values/game_variable.h"
#include "game/run/score/chain_score_multiplier_updater.h"
#include "game/run/score/score_multipliers_settings.h"
#include "game/runner/score/runner_score_keeper.h"

namespace Vantor {

// The score of a run. Multipliers for height, speed, feats, talents and others raise the points for metres, coins,
// gifts and guards.
class VNTRunnerScoreKeeper final : public RunnerScoreKeeper {
 public:
  VNTRunnerScoreKeeper(const ScoreKeeperSettings& settings, const ScoreMultipliersSettings& multipliers);
  ~VNTRunnerScoreKeeper() override;

  float GetMetricMultiplierValue(MetricType metric) const override;
  void UpdateScore(MetricType metric, int change) override;
  int GetScoreContribution(MetricType metric, int change) const override;
  void Reset() override;
  float GetMultiplier() const override;  // at least 1
  float GetAdditionalMultipliers() const;  // 0 outside of a run

  const ScoreMultipliersSettings& Multipliers() const { return *multipliers_; }
  std::function<float()> GetTalentMultiplierAdditional, GetCharacterMultiplierAdditional,
      GetLevelBasedMultiplierAdditional;  // each may be empty
  Ref<const ChainScoreMultiplierUpdater> Chain;  // feats of the current run; null outside of a run

 private:
  using Variable = const GameVariable<float>&;
  float Worth(MetricType metric, int change) const;
  void TakeElevation(const IGameEventData* data);

  Ref<const ScoreMultipliersSettings> multipliers_;
  Variable global_, positiveElevation_, negativeElevation_, slideUnder_, jumpOver_, speed_;
  float elevationShare_ = 0;
  int slidesUnder_ = 0, jumpsOver_ = 0;  // numbers of avoided obstacles in this run
  std::array<float, 6> rests_{};  // fractions of points of each metric, which are kept for the next change
};

// Replaces the framework's score keeper.
class InitializeVNTScoreKeeperBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializeVNTScoreKeeperBootStep>& type);
  Routine Run() override;

 private:
  Ref<ScoreKeeperSettings> ScoreKeeperSettings_;
  Ref<ScoreMultipliersSettings> ScoreMultipliersSettings_;
};

}  // namespace Vantor
