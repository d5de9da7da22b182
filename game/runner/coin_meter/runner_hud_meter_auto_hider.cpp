/*
 * Moves a meter between a shown and a hidden x position and counts the idle time that leads to
 * hiding. Initialize fixes both positions and must come before any slide. After that ShowMeter and
 * HideMeter start a slide only when the hidden flag changes. Lifting a forced hide does not bring
 * the meter back by itself; the next ShowMeter does.
 */
#include "game/runner/coin_meter/runner_hud_meter_auto_hider.h"

#include <cmath>
#include <utility>

namespace Vantor::UI {

EnumNames<RunnerHUDMeterAutoHider::SlideDirection> NamesOf(RunnerHUDMeterAutoHider::SlideDirection) {
  using enum RunnerHUDMeterAutoHider::SlideDirection;
  static constexpr std::pair<std::string_view, RunnerHUDMeterAutoHider::SlideDirection> names[] = {{"Left", Left},
                                                                                                   {"Right", Right}};
  return names;
}

void RunnerHUDMeterAutoHider::Describe(TypeBuilder<RunnerHUDMeterAutoHider>& type) {
  type.Field("IdleTimeToDisappear", &RunnerHUDMeterAutoHider::IdleTimeToDisappear_)
      .Field("SlideDuration", &RunnerHUDMeterAutoHider::SlideDuration_)
      .Field("StartVisible", &RunnerHUDMeterAutoHider::StartVisible_)
      .Field("SlideDirection", &RunnerHUDMeterAutoHider::SlideDirection_)
      .Field("SlideDistance", &RunnerHUDMeterAutoHider::SlideDistance_);
}

void RunnerHUDMeterAutoHider::Initialize(RectTransform& meter) {
  TimeSpentIdle_ = 0;
  // The first call notes the visible position, because the meter may be hidden later.
  if (!std::exchange(Transform_, &meter)) ShowX_ = std::floor(meter.AnchoredPosition().x);
  // A meter shown at 20 with a distance of 100 hides at -80 on the left or at 120 on the right.
  HideX_ = ShowX_ + (SlideDirection_ == SlideDirection::Left ? -SlideDistance_ : SlideDistance_);
  MeterHidden_ = !StartVisible_;
  const float now = MeterHidden_ ? HideX_ : ShowX_;
  Slide(now, now);
}

void RunnerHUDMeterAutoHider::ShowMeter() {
  // Reset before the early return, so that a meter already in view stays there for the full idle
  // time again.
  TimeSpentIdle_ = 0;
  if (!MeterHidden_ || ForceHideMeter_) return;
  MeterHidden_ = false;
  Slide(HideX_, ShowX_);
}

void RunnerHUDMeterAutoHider::HideMeter(bool instant) {
  if (std::exchange(MeterHidden_, true)) return;
  // An instant hide starts where it ends, and Slide then sets the position without a tween.
  Slide(instant ? HideX_ : ShowX_, HideX_);
}

void RunnerHUDMeterAutoHider::SetForceHideMeter(bool forceHide) {
  ForceHideMeter_ = forceHide;
  if (forceHide) HideMeter(false);
}

void RunnerHUDMeterAutoHider::AddTimeSpentIdle(float deltaTime) {
  TimeSpentIdle_ += deltaTime;
  // Beyond the limit this is called again and again, but HideMeter returns at once when the meter
  // is already hidden.
  if (TimeSpentIdle_ >= IdleTimeToDisappear_) HideMeter(false);
}

void RunnerHUDMeterAutoHider::Slide(float from, float to) {
  // The old slide ends first, or it would go on writing the position against the new one.
  ActiveTween_.Kill();
  if (!Transform_) return;
  const float height = Transform_->AnchoredPosition().y;
  Transform_->SetAnchoredPosition({from, height});
  if (from != to) ActiveTween_ = MoveTo(*Transform_, {to, height}, SlideDuration_);
}

}  // namespace Vantor::UI
