/*
 * Scales an object from its normal size to MaxScale_ in repeated passes. OnStart calls Play if
 * asked to, Play ends any earlier pulse and picks the tween by type, and scaleTween_ holds the
 * running one so that Stop can end it.
 */
#include "game/ui/effects/ui_pulse_animation.h"

namespace Vantor::UI {

// A new animation type needs an entry here and a branch in Play.
static constexpr std::pair<std::string_view, TweenAnimationType> TweenAnimationTypeNames[] = {
    {"Scale", TweenAnimationType::Scale}};
static EnumNames<TweenAnimationType> NamesOf(TweenAnimationType) { return TweenAnimationTypeNames; }

void UI_PulseAnimation::Describe(TypeBuilder<UI_PulseAnimation>& type) {
  type.Field("ArtContentMainParent", &UI_PulseAnimation::ArtContentMainParent_)
      .Field("PlayOnStart", &UI_PulseAnimation::PlayOnStart_)
      .Field("TweenAnimationType", &UI_PulseAnimation::TweenAnimationType_)
      .Field("AnimationCurve", &UI_PulseAnimation::AnimationCurve_)
      .Field("AnimationDuration", &UI_PulseAnimation::AnimationDuration_)
      .Field("Loops", &UI_PulseAnimation::Loops_)
      .Field("MaxScale", &UI_PulseAnimation::MaxScale_)
      .Operation("Play", &UI_PulseAnimation::Play)
      .Operation("Stop", &UI_PulseAnimation::Stop);
}

void UI_PulseAnimation::OnStart() {
  if (PlayOnStart_) Play();
}

void UI_PulseAnimation::Play() {
  // Without an object, Play returns before Stop and leaves scaleTween_ alone.
  if (!ArtContentMainParent_) return;
  Stop();
  if (TweenAnimationType_ == TweenAnimationType::Scale) ScaleTween();
}

void UI_PulseAnimation::Stop() { scaleTween_.Kill(); }

void UI_PulseAnimation::ScaleTween() {
  // Stop does not restore the scale, so a restart in mid-pulse would otherwise begin from an
  // enlarged size.
  ArtContentMainParent_->SetLocalScale(One);
  scaleTween_ = ScaleTo(*ArtContentMainParent_, MaxScale_, AnimationDuration_).SetLoops(Loops_);
  if (!AnimationCurve_.Empty()) scaleTween_.SetEase(AnimationCurve_);
}

}  // namespace Vantor::UI
