/*
 * Animates a progress bar from the experience before a gain to the experience after it.
 * StartAnimation turns running totals into shares of the current level and hands them to Fill,
 * which drives one tween through SetTextValues. If the gain passes the end of the level, the
 * tween's completion starts a second filling for the next level. The public totals must be set
 * before the start.
 */
#include "game/level/level_progression_animation.h"

#include "engine/math/share.h"
#include "engine/text/format.h"

namespace Vantor::AccountLevel {

void UI_LevelProgression_Animation::Describe(TypeBuilder<UI_LevelProgression_Animation>& type) {
  using Bar = UI_LevelProgression_Animation;
  type.Field("XPText", &Bar::XPText_)
      .Field("LevelProgressionPercentageText", &Bar::LevelProgressionPercentageText_)
      .Field("PercentageBarImage", &Bar::PercentageBarImage_)
      .Field("CurrentLevelText", &Bar::CurrentLevelText_)
      .Field("EarnedXP", &Bar::EarnedXP)
      .Field("PreviousLevelXPNeeded", &Bar::PreviousLevelXPNeeded)
      .Field("CurrentLevelXPNeeded", &Bar::CurrentLevelXPNeeded)
      .Field("NextLevelXPNeeded", &Bar::NextLevelXPNeeded)
      .Field("CurrentXP", &Bar::CurrentXP)
      .Field("CurrentLevel", &Bar::CurrentLevel)
      .Field("StartDelay", &Bar::StartDelay_)
      .Field("Duration", &Bar::Duration_)
      .Field("StartAutomatically", &Bar::StartAutomatically_)
      .Field("UseUnscaledTime", &Bar::UseUnscaledTime_)
      .Operation("StartAnimation", &Bar::StartAnimation);
}

void UI_LevelProgression_Animation::OnStart() {
  if (StartAutomatically_) StartAnimation();
}

void UI_LevelProgression_Animation::StartAnimation() {
  // With totals 100 and 300 around the level, 250 owned and 100 earned, whole is 200 and before is
  // 150, so the bar goes from 150/200 towards 250/200.
  const int whole = CurrentLevelXPNeeded - PreviousLevelXPNeeded, before = CurrentXP - PreviousLevelXPNeeded;
  Tween& filling = Fill(CurrentLevel, ShareOf(before, whole), ShareOf(before + EarnedXP, whole), StartDelay_);
  // A gain that exactly fills the level stays on it, since the comparison is strict.
  if (before + EarnedXP > whole) filling.OnComplete([this] { StartNextLevelAnimation(); });
}

void UI_LevelProgression_Animation::StartNextLevelAnimation() {
  // In the same example 50 points lie beyond 300; with the next total at 600 they fill 50/300 of
  // the new bar.
  const int beyond = CurrentXP + EarnedXP - CurrentLevelXPNeeded;
  Fill(CurrentLevel + 1, 0, ShareOf(beyond, NextLevelXPNeeded - CurrentLevelXPNeeded), 0);
}

Tween& UI_LevelProgression_Animation::Fill(int level, float from, float to, float delay) {
  filling_.Kill();
  // Shows the starting values at once, because the tween may still wait for its delay.
  SetTextValues(level, from);
  filling_ = ValueTo(
      *this, [from] { return from; }, [this, level](float share) { SetTextValues(level, share); }, to, Duration_);
  return filling_.SetEase(Ease::Linear).SetDelay(delay).SetUnscaled(UseUnscaledTime_);
}

void UI_LevelProgression_Animation::SetTextValues(int level, float share) {
  PercentageBarImage_->SetFillAmount(share);
  LevelProgressionPercentageText_->SetText(Format("{0}%", static_cast<int>(100 * share)));
  CurrentLevelText_->SetText(Format("Lvl {0}", level));
  XPText_->SetText(Format("+{0}XP", EarnedXP));
}

}  // namespace Vantor::AccountLevel
