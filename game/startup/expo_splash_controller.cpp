/*
 * Takes the covering background away when the component starts and then shows the menu, whose show
 * tween raises the logo's alpha from the 0 set in OnCreate to 1.
 */
#include "game/startup/expo_splash_controller.h"

#include "engine/objects/scene_object.h"

namespace Vantor::Expo {

void ExpoSplashController::Describe(TypeBuilder<ExpoSplashController>& type) {
  type.Base<Menu>()
      .Field("SplashLogo", &ExpoSplashController::SplashLogo_)
      .Field("Background", &ExpoSplashController::Background_);
}

void ExpoSplashController::OnStart() {
  Background_->SetActive(false);
  Show();
}

}  // namespace Vantor::Expo
