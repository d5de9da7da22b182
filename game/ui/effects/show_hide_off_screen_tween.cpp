/*
 * Slides a panel between two anchored positions, with IsShowing_ deciding whether a call starts a
 * slide. Show and Hide both end in Move, which completes the previous slide and builds a new
 * sequence: a brief wait, a jump to the start position, then the tween to the end.
 */
#include "game/ui/effects/show_hide_off_screen_tween.h"

#include <utility>

#include "engine/ui/rect_transform.h"

namespace Vantor::UI {

ShowHideOffScreenTween::ShowHideOffScreenTween(RectTransform& target, Vec2 show, Vec2 hide, float showDuration,
                                               float hideDuration)
    : Target_(&target), Show_(show), Hide_(hide), ShowDuration_(showDuration), HideDuration_(hideDuration) {}

ShowHideOffScreenTween ShowHideOffScreenTween::CreateForLeftSideOfScreen(RectTransform& target, float showDuration,
                                                                         float hideDuration) {
  const Vec2 place = target.AnchoredPosition();
  // Mirrors x about the anchor: a panel at x 150 hides at x -150, at the same height.
  return {target, place, {-place.x, place.y}, showDuration, hideDuration};
}

ShowHideOffScreenTween ShowHideOffScreenTween::CreateForRightSideOfScreen(RectTransform& target, float showDuration,
                                                                          float hideDuration) {
  const Vec2 place = target.AnchoredPosition();
  // With a width of 300 and x at -150, the hidden x is 300 + 150 = 450.
  return {target, place, {target.Width() - place.x, place.y}, showDuration, hideDuration};
}

void ShowHideOffScreenTween::Show(bool force) {
  // IsShowing_ starts as true, so a first Show without force does nothing.
  if (std::exchange(IsShowing_, true) && !force) return;
  Move(Hide_, Show_, ShowDuration_);
}

void ShowHideOffScreenTween::Hide() {
  if (std::exchange(IsShowing_, false)) Move(Show_, Hide_, HideDuration_);
}

void ShowHideOffScreenTween::Move(Vec2 start, Vec2 end, float duration) {
  // Completing the old slide first keeps two sequences from moving the panel at once.
  ActiveTween_.Complete();
  if (!Target_) return;
  // Starts one frame later, so that the panel's layout is complete.
  ActiveTween_ = StartSequence(Target_);
  ActiveTween_.AppendInterval(0.001f);
  ActiveTween_.AppendCall([target = Target_, start] { target->SetAnchoredPosition(start); });
  ActiveTween_.Append(MoveTo(*Target_, end, duration));
}

}  // namespace Vantor::UI
