#pragma once
#include "engine/tweens/tween.h"
#include "game/names.h"

namespace Vantor::UI {

// Slides a panel between its place and one beside the screen.
class ShowHideOffScreenTween {
 public:
  ShowHideOffScreenTween(RectTransform& target, Vec2 show, Vec2 hide, float showDuration, float hideDuration);
  // From where the panel is now to the other side of the screen's left or right edge.
  static ShowHideOffScreenTween CreateForLeftSideOfScreen(RectTransform& target, float showDuration,
                                                          float hideDuration);
  static ShowHideOffScreenTween CreateForRightSideOfScreen(RectTransform& target, float showDuration,
                                                           float hideDuration);

  void Show(bool force = false);  // forced: comes in although it is there already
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
