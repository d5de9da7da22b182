/*
 * Shows the coins, score, distance and score multiplier of the run. Coins arrive by event, while a
 * routine started in OnEnable reads the other figures at a fixed interval. A changed multiplier is
 * passed to an animator as a trigger, chosen by the bands of the old and new values. A killed
 * enemy or a call from outside plays the glow over the score.
 */
#include "game/run/hud/runner_pawn_meters_hud.h"

#include <utility>

#include "engine/animation/animation_player.h"
#include "engine/animation/animator.h"
#include "engine/text/format.h"
#include "engine/ui/label.h"
#include "framework/events/game_event_system.h"
#include "game/game_events.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::UI {

void RunnerPawnMetersHUD::Describe(TypeBuilder<RunnerPawnMetersHUD>& type) {
  type.Base<UIView>()
      .Field("CoinText", &RunnerPawnMetersHUD::CoinText_)
      .Field("ScoreText", &RunnerPawnMetersHUD::ScoreText_)
      .Field("ScoreTextGlow", &RunnerPawnMetersHUD::ScoreTextGlow_)
      .Field("ScoreAnimation", &RunnerPawnMetersHUD::ScoreAnimation_)
      .Field("ScoreMultiplierText", &RunnerPawnMetersHUD::ScoreMultiplierText_)
      .Field("MultiplierAnimator", &RunnerPawnMetersHUD::MultiplierAnimator_)
      .Field("MetresText", &RunnerPawnMetersHUD::MetresText_)
      .Field("GameState", &RunnerPawnMetersHUD::GameState_)
      .Field("SlowUpdateInterval", &RunnerPawnMetersHUD::SlowUpdateInterval_);
}

// The fraction is cut off, so 2.9 counts as 2. Without a runner the multiplier is 1.
static int CurrentMultiplier() {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  return runner ? static_cast<int>(runner->GetScoreMultiplier()) : 1;
}

void RunnerPawnMetersHUD::OnCreate() {
  UIView::OnCreate();
  // These stay empty until the first UpdatePlayerScore, one interval after the routine has begun.
  for (const Ref<Label>& text : {ScoreText_, ScoreTextGlow_, MetresText_}) text->SetText("");
}

void RunnerPawnMetersHUD::OnEnable() {
  GameState_->OnCoinAmountChange.Add(this, &RunnerPawnMetersHUD::UpdateUICoins);
  // The event reports later changes, so the present amount has to be fetched once.
  UpdateUICoins(GameState_->CurrentRunCollectedCoins());
  GameEvents::Listen(
      GameEvents::EnemyKilled, [this](float) { ShowScoreBonus(); }, this);
  StartRoutine(updating_, UpdateSlowly());
}

// Undoes all that OnEnable began. The routine has no end of its own and runs until it is stopped
// here.
void RunnerPawnMetersHUD::OnDisable() {
  GameState_->OnCoinAmountChange.Remove(this, &RunnerPawnMetersHUD::UpdateUICoins);
  GameEventSystem::StopListening(GameEvents::EnemyKilled, this);
  updating_.Stop();
}

void RunnerPawnMetersHUD::UpdateUICoins(int amount) { CoinText_->SetText(Format("{0}", amount)); }

Routine RunnerPawnMetersHUD::UpdateSlowly() {
  co_await NextFrame();  // the animator begins anew in this frame, and would forget its trigger
  // Sets the band directly and remembers the value, so that the first update does not play a
  // change that never happened.
  SetMultiplier(prevScoreMultiplier_ = CurrentMultiplier());
  for (;;) {
    co_await Seconds(SlowUpdateInterval_);
    UpdatePlayerScore();
  }
}

void RunnerPawnMetersHUD::UpdatePlayerScore() {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!runner) return;
  SetScoreText(Format("<mspace=0.625em>{0}</mspace>", runner->GetScore()));  // a digit of the font is as wide as that
  const int metres = IRunnerGameLifetime::CurrentRunMeters();
  // The no-break space keeps the unit on the same line as its number.
  if (std::exchange(metresShown_, metres) != metres) MetresText_->SetText(Format("{0:N0}\u00a0m", metres));
  // The old value is needed for the direction and the band of the animation, so it is taken out as
  // the new one is stored.
  const int multiplier = CurrentMultiplier(), before = std::exchange(prevScoreMultiplier_, multiplier);
  if (before != multiplier) PlayChangeAnimation(multiplier, before);
}

void RunnerPawnMetersHUD::SetScoreText(const std::string& text) {
  ScoreText_->SetText(text);
  // A hidden glow is skipped. ShowScoreBonus copies the score into it when it appears.
  if (ScoreTextGlow_->Owner().ActiveInScene()) ScoreTextGlow_->SetText(text);
}

void RunnerPawnMetersHUD::ShowScoreBonus() {
  ScoreTextGlow_->Owner().SetActive(true);
  ScoreTextGlow_->SetText(ScoreText_->Text());
  // Lets the clip begin anew if another bonus comes while it is still playing.
  ScoreAnimation_->Stop();
  ScoreAnimation_->Play(ScoreUpStrongClip);
}

// ---- the multiplier ----

enum class Band { Small, Medium, Large };

// Both thresholds belong to the band above them. The larger must be tested first, since a large
// value also passes the medium one.
static Band BandOf(int multiplier) {
  return multiplier >= RunnerPawnMetersHUD::LargeMultiplierThreshold    ? Band::Large
         : multiplier >= RunnerPawnMetersHUD::MediumMultiplierThreshold ? Band::Medium
                                                                        : Band::Small;
}

// The names are triggers of the animator and must match those it defines.
static const char* NameOf(Band band) {
  return band == Band::Large ? "Large" : band == Band::Medium ? "Medium" : "Small";
}

void RunnerPawnMetersHUD::SetMultiplier(int value) {
  SetMultiplierText(value);
  MultiplierAnimator_->SetTrigger(NameOf(BandOf(value)));
}

// Within a band the animation depends on the direction. Across bands the new band's trigger is
// sent, so a fall from Large to Small triggers Small directly, but the rise from Small to Large
// triggers Medium. The text shows the true value in either case.
void RunnerPawnMetersHUD::PlayChangeAnimation(int newValue, int previousValue) {
  const Band before = BandOf(previousValue), now = BandOf(newValue);
  const char* const steps = newValue > previousValue ? "MultiplierIncrease" : "MultiplierDecrease";
  const bool isLeap = before == Band::Small && now == Band::Large;  // shown as a smaller step
  MultiplierAnimator_->SetTrigger(before == now ? steps : NameOf(isLeap ? Band::Medium : now));
  SetMultiplierText(newValue);
}

void RunnerPawnMetersHUD::SetMultiplierText(int value) {
  // The x is written at half the size of the number.
  ScoreMultiplierText_->SetText(Format("<size=50%>x</size>{0}", value));
}

}  // namespace Vantor::UI
