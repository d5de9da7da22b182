/*
 * Turns the danger level into a row of star icons and into events for its start, end and change.
 * Each update compares the level with the one shown last, adjusts the row only on a difference,
 * and then slides the visible stars towards their places.
 */
#include "game/run/hud/danger_level_hud.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "game/enemies/enemy_gameplay_manager.h"
#include "game/runner/run/i_runner_game_lifetime.h"

namespace Vantor::UI {

void DangerLevelHUD::Describe(TypeBuilder<DangerLevelHUD>& type) {
  type.Field("StarIconsGroupParent", &DangerLevelHUD::StarIconsGroupParent_)
      .Field("StarIconPrefab", &DangerLevelHUD::StarIconPrefab_)
      .Field("SpacePerLayoutChild", &DangerLevelHUD::SpacePerLayoutChild_)
      .Field("SpeedToArrive", &DangerLevelHUD::SpeedToArrive_)
      .Field("ExtraSpaceCurve", &DangerLevelHUD::ExtraSpaceCurve_)
      .Field("OnDangerStarted", &DangerLevelHUD::OnDangerStarted)
      .Field("OnDangerEnded", &DangerLevelHUD::OnDangerEnded)
      .Field("OnDangerLevelChanged", &DangerLevelHUD::OnDangerLevelChanged);
}

void DangerLevelHUD::OnUpdate() {
  constexpr int QuietAtFirst = 50;  // metres without a display at the start of the run
  const auto* const guards = Enemies::EnemyGameplayManager::Instance();
  if (!guards || !IRunnerGameLifetime::ActiveInstancePawn()) return;
  // Danger in the first 50 m counts as 0, so its start is announced only once that distance is
  // passed.
  const int stars = IRunnerGameLifetime::CurrentRunMeters() < QuietAtFirst ? 0 : guards->DangerLevel();
  if (stars != stars_) {
    if (stars_ > 0 && stars == 0) OnDangerEnded();
    // The first update comes from -1 and so raises neither start nor end, only the change event.
    if (stars_ == 0) OnDangerStarted();
    SetStars(stars);
    OnDangerLevelChanged(stars);
  }
  LayOutStars();
}

void DangerLevelHUD::SetStars(int stars) {
  // Also recorded for calls from outside, so the next update replaces their number if the danger
  // level differs.
  stars_ = stars;
  ShowStars(stars);
}

void DangerLevelHUD::ShowStars(int count) {
  while (visible_ > count) starIcons_[--visible_]->Owner().SetActive(false);
  for (; visible_ < count; ++visible_) {
    // Hidden icons stay in the list for reuse: going from 3 stars to 1 and back to 2 wakes the
    // second icon and creates none.
    if (visible_ == std::ssize(starIcons_)) {
      starIcons_.push_back(&Instantiate(*StarIconPrefab_, &StarIconsGroupParent_->Owner()));
    }
    starIcons_[visible_]->Owner().SetActive(true);
  }
}

void DangerLevelHUD::LayOutStars() {
  // Capped at 1 so that a long frame cannot carry a star past its goal.
  const float share = std::min(Time::Delta() * (SpeedToArrive_ + 1), 1.f);
  const float last = static_cast<float>(visible_ - 1);
  for (int i = 0; i < visible_; ++i) {
    const float fromMiddle = static_cast<float>(i) - last / 2;
    // Three stars lie at -1, 0 and 1 from the middle and read the curve at 0.5, 0 and 0.5. A
    // single star is left out, as its divisor would be 0.
    const float extra = visible_ > 1 ? ExtraSpaceCurve_.At(std::abs(fromMiddle / last)) : 0;
    const Vec2 goal(SpacePerLayoutChild_ * fromMiddle * (1 + extra), 0);
    starIcons_[i]->SetAnchoredPosition(Lerp(starIcons_[i]->AnchoredPosition(), goal, share));
  }
}

}  // namespace Vantor::UI
