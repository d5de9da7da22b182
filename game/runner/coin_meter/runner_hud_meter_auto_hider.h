#pragma once
#include "engine/tweens/tween.h"
#include "engine/ui/rect_transform.h"
#include "game/names.h"

namespace Vantor::UI {

// Slides a meter off the screen when its value has not changed for a while, and back when it changes.
class RunnerHUDMeterAutoHider {
 public:
  enum class SlideDirection { Left, Right };
  friend EnumNames<SlideDirection> NamesOf(SlideDirection);
  static void Describe(TypeBuilder<RunnerHUDMeterAutoHider>& type);

  void Initialize(RectTransform& meter);
  void ShowMeter();
  void HideMeter(bool instant);
  void SetForceHideMeter(bool forceHide);  // true hides the meter until a call with false
  void AddTimeSpentIdle(float deltaTime);
  bool IsHidden() const { return MeterHidden_ || ForceHideMeter_; }

 private:
  void Slide(float from, float to);

  float IdleTimeToDisappear_ = 5, SlideDuration_ = 0.5f;  // seconds
  bool StartVisible_ = true;
  SlideDirection SlideDirection_ = SlideDirection::Left;  // direction in which the meter leaves the screen
  float SlideDistance_ = 100;  // canvas units

  Ref<RectTransform> Transform_;
  float ShowX_ = 0, HideX_ = 0, TimeSpentIdle_ = 0;
  bool MeterHidden_ = false, ForceHideMeter_ = false;
  Tween ActiveTween_;
};

}  // namespace Vantor::UI
