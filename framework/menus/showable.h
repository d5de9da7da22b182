#pragma once
#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "engine/tweens/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/rect_transform.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

class IShowable {
 public:
  virtual ~IShowable() = default;
  virtual void Show() = 0;
  virtual void Hide() = 0;
};

// A panel that is activated to show it, and deactivated after its hiding animation.
class Showable : public Component, public IShowable {
 public:
  static void Describe(TypeBuilder<Showable>& type);

  void Show() final;  // reverses a hiding that is under way
  void Hide() final;  // the panel's object must be active

  bool Shown() const { return shown_; }  // true also while the panel is still appearing
  bool StartsShown() const { return StartShown_; }
  virtual float ShowDuration() const { return 0; }  // seconds
  virtual float HideDuration() const { return 0; }
  virtual bool IsShowing() const { return false; }
  virtual bool IsHiding() const { return false; }
  engine::RectTransform& RectTransform() const;

  Event<> Hidden;  // raised when the panel has hidden and is about to be deactivated

  void OnStart() override;

 protected:
  virtual void PlayShowBehavior() {}
  virtual void PlayHideBehavior() {}
  virtual void HandleShowStarted() {}
  virtual void HandleHideStarted() {}

  bool UseRealtime_ = false;  // its tweens go on while the game is paused

 private:
  Routine DisableOnHideFinish();

  bool StartShown_ = true;  // ignored if Show or Hide was called before OnStart
  bool shown_ = false, asked_ = false;
  RoutineHandle disableOnHideFinish_;
  mutable Ref<engine::RectTransform> rectTransform_;
};

// Shows and hides with tweens. The default is a fade; panels may override it.
class TweenShowable : public Showable {
 public:
  static void Describe(TypeBuilder<TweenShowable>& type);

  float ShowDuration() const override { return ShowDuration_; }
  float HideDuration() const override { return HideDuration_; }
  bool IsShowing() const override { return activeShowTween_.Playing(); }
  bool IsHiding() const override { return activeHideTween_.Playing(); }

  void OnDestroy() override;

 protected:
  void PlayShowBehavior() override;
  void PlayHideBehavior() override;
  virtual Tween PlayShowTween() { return ConstructDefaultShowTween(); }
  virtual Tween PlayHideTween() { return ConstructDefaultHideTween(); }
  virtual void HandleShowCompleted() {}
  virtual void HandleHideCompleted() {}

  Tween ConstructDefaultShowTween() { return Fade(1, ShowDuration_); }
  Tween ConstructDefaultHideTween() { return Fade(0, HideDuration_); }

  Ref<CanvasGroup> AlphaGroup_;  // the group that fades; null: the one on the same object
  float ShowDuration_ = 0.25f, HideDuration_ = 0.25f;  // seconds

 private:
  void StopMoving();
  Tween Fade(float alpha, float seconds);

  Tween activeShowTween_, activeHideTween_;
};

}  // namespace Ostrel::Nembra::GameCore
