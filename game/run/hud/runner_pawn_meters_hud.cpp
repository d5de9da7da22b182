#include "game/run/hud/runner_pawn_meters_hud.h"

#include <utility>

#include "engine/text/format.h"
#include "framework/objects/service_locator.h"
#include "game/runner/runner_game_lifetime.h"
#include "game/track/runner/score_keeper.h"

namespace Vantor::UI {

void RunnerPawnMetersHUD::Describe(TypeBuilder<RunnerPawnMetersHUD>& type) {
  type.Field("CoinText", &RunnerPawnMetersHUD::CoinText_)
      .Field("ScoreText", &RunnerPawnMetersHUD::ScoreText_)
      .Field("ScoreMultiplierText", &RunnerPawnMetersHUD::ScoreMultiplierText_)
      .Field("MetresText", &RunnerPawnMetersHUD::MetresText_)
      .Field("GameState", &RunnerPawnMetersHUD::GameState_)
      .Field("SlowUpdateInterval", &RunnerPawnMetersHUD::SlowUpdateInterval_);
}

void RunnerPawnMetersHUD::OnEnable() {
  GameState_->OnCoinAmountChange.Add(this, &RunnerPawnMetersHUD::UpdateUICoins);
  UpdateUICoins(GameState_->CurrentRunCollectedCoins());
  UpdatePlayerScore();
  StartRoutine(updating_, UpdateSlowly());
}

void RunnerPawnMetersHUD::OnDisable() {
  GameState_->OnCoinAmountChange.Remove(this, &RunnerPawnMetersHUD::UpdateUICoins);
  updating_.Stop();
}

void RunnerPawnMetersHUD::UpdateUICoins(int amount) { CoinText_->SetText(Format("{0:N0}", amount)); }

Routine RunnerPawnMetersHUD::UpdateSlowly() {
  for (;;) {
    co_await Seconds(SlowUpdateInterval_);
    UpdatePlayerScore();
  }
}

// Texts are laid out anew only when they change.
void RunnerPawnMetersHUD::UpdatePlayerScore() {
  const ServiceLocator& services = ServiceLocator::Current();
  const int score = services.Contains<ScoreKeeper>() ? services.Resolve<ScoreKeeper>().CurrentScore : 0;
  const int metres = IRunnerGameLifetime::CurrentRunMeters();
  if (std::exchange(scoreShown_, score) != score) ScoreText_->SetText(Format("{0:N0}", score));
  if (std::exchange(metresShown_, metres) != metres) MetresText_->SetText(Format("{0:N0} m", metres));
}

}  // namespace Vantor::UI
