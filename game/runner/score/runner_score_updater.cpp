/*
 * Feeds the score keeper with what the runner has gained since the last frame. Setup stores the
 * starting metres and coins, and OnUpdate passes on the differences and moves these marks forward.
 * A ScoreKeeper must be registered before Setup.
 */
#include "game/runner/score/runner_score_updater.h"

#include <utility>

#include "engine/text/numbers.h"
#include "framework/objects/service_locator.h"
#include "game/coins/inventory_system_placeholder.h"
#include "game/runner/score/runner_score_keeper.h"

namespace Ostrel::Nembra::RunnerMode {

void RunnerScoreUpdater::Setup(const IRunnerPawn& runner) {
  runner_ = &runner;
  scoreKeeper_ = &Services().Resolve<ScoreKeeper>();
  lastDistance_ = Metres();
  // Coins owned before the run are taken as the starting mark, so they bring no points.
  lastCoins_ = GetCurrentInventoryCoinsAmount();
  // Only a RunnerScoreKeeper has multipliers that powers can modify; other keepers go without.
  if (auto* const keeper = dynamic_cast<RunnerScoreKeeper*>(scoreKeeper_)) {
    runner.ActivePowers()->ForwardExternalModifiers(this, keeper->ScoreMultipliers());
  }
  scoreKeeper_->Reset();
}

void RunnerScoreUpdater::OnUpdate() {
  if (!runner_) return;
  const int metres = Metres(), coins = GetCurrentInventoryCoinsAmount();
  // Whole metres are compared: going from 12.9 to 13.1 counts as 1.
  scoreKeeper_->UpdateScore(MetricType::Distance, metres - std::exchange(lastDistance_, metres));
  // The mark also follows a falling amount: from 10 coins to 7 and then to 9, the last step counts
  // 2.
  scoreKeeper_->UpdateScore(MetricType::SoftCurrency, coins - std::exchange(lastCoins_, coins));
}

int RunnerScoreUpdater::Metres() const { return FloorToInt(runner_->TotalDistanceRan()); }
int RunnerScoreUpdater::GetCurrentInventoryCoinsAmount() const {
  return InventorySystemPlaceholder::TryGet().Coins.Amount();
}

}  // namespace Ostrel::Nembra::RunnerMode
