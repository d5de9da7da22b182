/*
 * Runs the show and hide cycle of a panel. Show activates the object and starts its animation;
 * Hide starts the opposite one and a routine that polls IsHiding, then raises Hidden and
 * deactivates the object. TweenShowable supplies the animation as one tween at a time, and the
 * tween's handle is what IsShowing and IsHiding look at.
 */
#include "framework/menus/showable.h"

#include <utility>

#include "engine/errors/errors.h"
#include "engine/objects/scene_object.h"

namespace Ostrel::Nembra::GameCore {

void Showable::Describe(TypeBuilder<Showable>& type) {
  type.Field("StartShown", &Showable::StartShown_)
      .Field("UseRealtime", &Showable::UseRealtime_)
      .Field("Hidden", &Showable::Hidden)
      .Operation("Show", &Showable::Show)
      .Operation("Hide", &Showable::Hide);
}

void Showable::OnStart() {
  if (asked_) return;  // a menu that code has opened already must stay visible
  shown_ = StartShown_;
  Owner().SetActive(StartShown_);
}

void Showable::Show() {
  // Set before the object is activated, so that an OnStart that runs from here on does not apply
  // StartShown_.
  asked_ = true;
  // Must come before the hide tween is ended below: the waiting routine would take that for a
  // finished hiding and raise Hidden.
  disableOnHideFinish_.Stop();
  Owner().SetActive(true);
  PlayShowBehavior();
  shown_ = true;
  HandleShowStarted();
}

void Showable::Hide() {
  if (disableOnHideFinish_.Running()) return;  // Hidden must be raised only once: listeners destroy the panel
  asked_ = true;
  // The animation has to exist before the routine looks at IsHiding, or the panel could be
  // deactivated without it.
  PlayHideBehavior();
  StartRoutine(disableOnHideFinish_, DisableOnHideFinish());
  shown_ = false;
  HandleHideStarted();
}

Routine Showable::DisableOnHideFinish() {
  while (IsHiding()) co_await NextFrame();
  Hidden();
  if (!Destroyed() && !IsShowing()) Owner().SetActive(false);  // a listener may have shown the panel again
}

engine::RectTransform& Showable::RectTransform() const {
  if (!rectTransform_) rectTransform_ = Owner().Find<engine::RectTransform>();
  return *rectTransform_;
}

void TweenShowable::Describe(TypeBuilder<TweenShowable>& type) {
  type.Base<Showable>()
      .Field("AlphaGroup", &TweenShowable::AlphaGroup_)
      .Field("ShowDuration", &TweenShowable::ShowDuration_)
      .Field("HideDuration", &TweenShowable::HideDuration_);
}

Tween TweenShowable::Fade(float alpha, float seconds) {
  // The group that is found is kept, so later fades skip the search.
  if (!AlphaGroup_) AlphaGroup_ = Owner().Find<CanvasGroup>();
  if (!AlphaGroup_) throw InvalidOperation(Owner().Path() + " has no canvas group to fade");
  return FadeTo(*AlphaGroup_, alpha, seconds);
}

// Ends the other tween first: both would move the same panel, and each would report its end.
void TweenShowable::StopMoving() {
  std::exchange(activeShowTween_, {}).Kill();
  std::exchange(activeHideTween_, {}).Kill();
}

void TweenShowable::PlayShowBehavior() {
  StopMoving();
  activeShowTween_ = PlayShowTween();
  // The callback holds this, so OnDestroy has to end the tween. The handle is cleared first, so
  // that HandleShowCompleted already finds IsShowing false.
  activeShowTween_.SetUnscaled(UseRealtime_).OnComplete([this] {
    activeShowTween_ = {};
    HandleShowCompleted();
  });
}
void TweenShowable::PlayHideBehavior() {
  StopMoving();
  activeHideTween_ = PlayHideTween();
  activeHideTween_.SetUnscaled(UseRealtime_).OnComplete([this] {
    activeHideTween_ = {};
    HandleHideCompleted();
  });
}

void TweenShowable::OnDestroy() {
  std::exchange(activeShowTween_, {}).Kill();
  std::exchange(activeHideTween_, {}).Complete();
}

}  // namespace Ostrel::Nembra::GameCore
