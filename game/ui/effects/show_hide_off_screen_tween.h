#pragma once
#include "engine/tweens/tween.h"
#include "game/names.h"

namespace Vantor::UI {

// Slides a panel between its shown position and one beside the screen.
class ShowHideOffScreenTween {
 public:
  ShowHideOffScreenTween(RectTransform& target, Vec2 show, Vec2 hide, float showDuration, float hideDuration);
  // The panel is shown where it is now, and hidden beyond that edge of the screen.
  static ShowHideOffScreenTween CreateForLeftSideOfScreen(RectTransform& target, float showDuration,
                                                          float hideDuration);
  static ShowHideOffScreenTween CreateForRightSideOfScreen(RectTransform& target, float showDuration,
                                                           float hideDuration);

  void Show(bool force = false);  // `force` plays the animation even if the panel is already shown
  void Hide();

 private:
  void Move(Vec2 start, Vec2 end, float duration);

  Ref<RectTransform> Target_;
  Vec2 Show_, Hide_;  // anchored positions
  float ShowDuration_, HideDuration_;  // seconds
  bool IsShowing_ = true;
  Sequence ActiveTween_;
};

}  // namespace Vantor::UI
