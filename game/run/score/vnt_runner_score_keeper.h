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

// The score of a run: the better it runs, the more each metre, coin, gift and guard is worth.
class VNTRunnerScoreKeeper final : public RunnerScoreKeeper {
 public:
  VNTRunnerScoreKeeper(const ScoreKeeperSettings& settings, const ScoreMultipliersSettings& multipliers);
  ~VNTRunnerScoreKeeper() override;

  float GetMetricMultiplierValue(MetricType metric) const override;
  void UpdateScore(MetricType metric, int change) override;
  int GetScoreContribution(MetricType metric, int change) const override;
  void Reset() override;
  float GetMultiplier() const override;  // at least 1
  float GetAdditionalMultipliers() const;  // 0 while nobody runs

  const ScoreMultipliersSettings& Multipliers() const { return *multipliers_; }
  std::function<float()> GetTalentMultiplierAdditional, GetCharacterMultiplierAdditional,
      GetLevelBasedMultiplierAdditional;  // may be empty
  Ref<const ChainScoreMultiplierUpdater> Chain;  // of the run that goes on

 private:
  using Variable = const GameVariable<float>&;
  float Worth(MetricType metric, int change) const;
  void TakeElevation(const IGameEventData* data);

  Ref<const ScoreMultipliersSettings> multipliers_;
  Variable global_, positiveElevation_, negativeElevation_, slideUnder_, jumpOver_, speed_;
  float elevationShare_ = 0;
  int slidesUnder_ = 0, jumpsOver_ = 0;  // in this run
  std::array<float, 6> rests_{};  // of each metric, below a whole point: single metres count as well
};

// Takes the place of the plain keeper.
class InitializeVNTScoreKeeperBootStep final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<InitializeVNTScoreKeeperBootStep>& type);
  Routine Run() override;

 private:
  Ref<ScoreKeeperSettings> ScoreKeeperSettings_;
  Ref<ScoreMultipliersSettings> ScoreMultipliersSettings_;
};

}  // namespace Vantor
