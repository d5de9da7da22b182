/*
 * Moves the number in a label from a start value to the target within the set duration. The ways
 * to start differ in the start value and in the timer, which includes the delay; OnUpdate then
 * does the counting, and either it or EndAnimation closes the count and raises the end event.
 */
#include "game/ui/effects/number_counter_animation.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/text/numbers.h"
#include "engine/ui/label.h"

namespace Vantor::UI {

void NumberCounterAnimation::Describe(TypeBuilder<NumberCounterAnimation>& type) {
  type.Field("NumberLabel", &NumberCounterAnimation::NumberLabel_)
      .Field("TargetValue", &NumberCounterAnimation::TargetValue_)
      .Field("Duration", &NumberCounterAnimation::Duration_)
      .Field("UseUnscaledTime", &NumberCounterAnimation::UseUnscaledTime_)
      .Field("StartAutomatically", &NumberCounterAnimation::StartAutomatically_)
      .Field("StartDelay", &NumberCounterAnimation::StartDelay_)
      .Field("TrailingText", &NumberCounterAnimation::TrailingText_)
      .Field("PrecedingText", &NumberCounterAnimation::PrecedingText_)
      .Field("OnAnimationEnd", &NumberCounterAnimation::OnAnimationEnd_)
      .Field("OnValueChanged", &NumberCounterAnimation::OnValueChanged_)
      .Operation("StartAnimation", &NumberCounterAnimation::StartAnimation)
      .Operation("PlayAnimationFromEvent", &NumberCounterAnimation::PlayAnimationFromEvent)
      .Operation("EndAnimation", &NumberCounterAnimation::EndAnimation);
}

void NumberCounterAnimation::OnCreate() {
  if (!NumberLabel_) NumberLabel_ = Owner().Find<Label>();
  if (!NumberLabel_) return LogWarning("SliderAnimation: No Slider component found.", this);
  if (StartAutomatically_) StartAnimation();
}

void NumberCounterAnimation::Count(std::int32_t from, float timer) {
  StartValue_ = static_cast<float>(from);
  Timer_ = timer;
  IsCounting_ = true;
}

void NumberCounterAnimation::StartAnimation() { Count(0, 0); }

void NumberCounterAnimation::PlayAnimationToTargetValue(std::int32_t targetValue) {
  // Must come first, as it takes the former target as the start. A timer that begins at
  // StartDelay_ has the delay behind it.
  Count(TargetValue_, StartDelay_);
  TargetValue_ = targetValue;
}

void NumberCounterAnimation::PlayAnimationFromEvent() {
  const auto written = NumberLabel_ ? ParseNumber<std::int32_t>(NumberLabel_->Text()) : std::nullopt;
  if (!written) return;
  TargetValue_ = *written;
  // Replaces the old number at once; otherwise it would stay on the label during the delay.
  Show(0);
  Count(0, 0);
}

void NumberCounterAnimation::EndAnimation() {
  if (!NumberLabel_) return;
  IsCounting_ = false;
  Timer_ = StartDelay_ + Duration_;
  Show(TargetValue_);
  OnAnimationEnd_();
}

void NumberCounterAnimation::OnUpdate() {
  if (!IsCounting_ || !NumberLabel_) return;
  Timer_ += UseUnscaledTime_ ? Time::UnscaledDelta() : Time::Delta();
  if (Timer_ < StartDelay_) return;
  // With a delay of 1, a duration of 2 and the timer at 2, the share is 0.5: a count from 0 to 100
  // shows 50. A duration of 0 jumps to the end.
  const float share = Duration_ > 0 ? std::clamp((Timer_ - StartDelay_) / Duration_, 0.f, 1.f) : 1;
  // A float cannot hold every large number exactly, so the end shows the target itself.
  Show(share >= 1 ? TargetValue_ : ToInt32(StartValue_ + (static_cast<float>(TargetValue_) - StartValue_) * share));
  // Raised in each counting frame, even if the number shown is the same as before.
  OnValueChanged_();
  if (share < 1) return;
  // Cleared before the event, so that a listener can start the next count.
  IsCounting_ = false;
  OnAnimationEnd_();
}

void NumberCounterAnimation::Show(std::int32_t value) {
  NumberLabel_->SetText(PrecedingText_ + FormatNumberWithCommas(value) + TrailingText_);
}

std::string NumberCounterAnimation::FormatNumberWithCommas(std::int32_t number) {
  std::string text = std::to_string(number);
  const std::size_t sign = number < 0 ? 1 : 0;
  // Steps of 4 pass three digits and the comma just inserted: 1234567 becomes 1234,567 and then
  // 1,234,567. The sign does not count as a digit, so -123 gets no comma.
  for (std::size_t fromEnd = 3; fromEnd + sign < text.size(); fromEnd += 4) text.insert(text.size() - fromEnd, ",");
  return text;
}

}  // namespace Vantor::UI
