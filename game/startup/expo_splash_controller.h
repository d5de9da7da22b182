#pragma once
#include "engine/ui/canvas_group.h"
#include "framework/menus/menu.h"
#include "game/names.h"

namespace Vantor::Expo {

// The logo that fades in at each start of the game. SplashScreenLoadBootStep hides it before the first progress.
class ExpoSplashController final : public Menu {
 public:
  static void Describe(TypeBuilder<ExpoSplashController>& type);
  void OnCreate() override { SplashLogo_->SetAlpha(0); }
  void OnStart() override;

 private:
  Tween PlayShowTween() override { return FadeTo(*SplashLogo_, 1, ShowDuration_); }
  Tween PlayHideTween() override { return FadeTo(*SplashLogo_, 0, HideDuration_); }

  Ref<CanvasGroup> SplashLogo_;
  Ref<SceneObject> Background_;  // covers the screen until the first frame is over
};

}  // namespace Vantor::Expo
