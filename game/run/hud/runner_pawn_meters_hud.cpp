#include "game/run/hud/runner_pawn_meters_hud.h"

#include <algorithm>
#include <utility>

#include "engine/text/format.h"
#include "framework/events/game_event_system.h"
#include "game/game_events.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::UI {

void RunnerPawnMetersHUD::Describe(TypeBuilder<RunnerPawnMetersHUD>& type) {
  type.Field("CoinText", &RunnerPawnMetersHUD::CoinText_)
      .Field("ScoreText", &RunnerPawnMetersHUD::ScoreText_)
      .Field("ScoreTextGlow", &RunnerPawnMetersHUD::ScoreTextGlow_)
      .Field("ScoreMultiplierText", &RunnerPawnMetersHUD::ScoreMultiplierText_)
      .Field("ScoreMultiplier", &RunnerPawnMetersHUD::ScoreMultiplier_)
      .Field("SmallMultiplier", &RunnerPawnMetersHUD::SmallMultiplier_)
      .Field("MediumMultiplier", &RunnerPawnMetersHUD::MediumMultiplier_)
      .Field("LargeMultiplier", &RunnerPawnMetersHUD::LargeMultiplier_)
      .Field("MetresText", &RunnerPawnMetersHUD::MetresText_)
      .Field("GameState", &RunnerPawnMetersHUD::GameState_)
      .Field("SlowUpdateInterval", &RunnerPawnMetersHUD::SlowUpdateInterval_);
}

void RunnerPawnMetersHUD::OnEnable() {
  GameState_->OnCoinAmountChange.Add(this, &RunnerPawnMetersHUD::UpdateUICoins);
  UpdateUICoins(GameState_->CurrentRunCollectedCoins());
  GameEvents::Listen(
      GameEvents::EnemyKilled, [this](float) { ShowScoreBonus(); }, this);
  UpdatePlayerScore();
  StartRoutine(updating_, UpdateSlowly());
}

void RunnerPawnMetersHUD::OnDisable() {
  GameState_->OnCoinAmountChange.Remove(this, &RunnerPawnMetersHUD::UpdateUICoins);
  GameEventSystem::StopListening(GameEvents::EnemyKilled, this);
  updating_.Stop();
}

static void Swell(SceneObject& what, float by = 0.3f) { PunchScale(what, Vec3(by), 0.4f, 1); }

void RunnerPawnMetersHUD::ShowScoreBonus() { Swell(ScoreText_->Owner()); }

void RunnerPawnMetersHUD::UpdateUICoins(int amount) { CoinText_->SetText(Format("{0:N0}", amount)); }

Routine RunnerPawnMetersHUD::UpdateSlowly() {
  for (;;) {
    co_await RealSeconds(SlowUpdateInterval_);  // real time, so that a pause shows the current values
    UpdatePlayerScore();
  }
}

// Sets only texts that have changed, because each change costs a new layout.
void RunnerPawnMetersHUD::UpdatePlayerScore() {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!runner) return;
  const int score = runner->GetScore(), metres = IRunnerGameLifetime::CurrentRunMeters();
  const int multiplier = static_cast<int>(runner->GetScoreMultiplier());
  if (std::exchange(scoreShown_, score) != score) {
    for (const Ref<Label>& text : {ScoreText_, ScoreTextGlow_}) text->SetText(Format("{0:N0}", score));
  }
  if (std::exchange(metresShown_, metres) != metres) MetresText_->SetText(Format("{0:N0}\u00a0m", metres));
  if (const int before = std::exchange(multiplierShown_, multiplier); before != multiplier) {
    SetMultiplier(multiplier);
    if (before > 0) Swell(ScoreMultiplier_->Owner(), multiplier > before ? 0.3f : -0.3f);
  }
}

void RunnerPawnMetersHUD::SetMultiplier(int value) {
  usualMultiplier_ = std::min(usualMultiplier_, value);
  const bool isRaised = value > usualMultiplier_;
  ScoreTextGlow_->Owner().SetActive(isRaised);
  ScoreMultiplierText_->SetText(Format(isRaised ? "x<size=140%>{0}</size>" : "<size=70%>x</size>{0}", value));
  ScoreMultiplier_->SetSprite(value >= LargeMultiplierThreshold    ? LargeMultiplier_
                              : value >= MediumMultiplierThreshold ? MediumMultiplier_
                                                                   : SmallMultiplier_);
}

}  // namespace Vantor::UI
