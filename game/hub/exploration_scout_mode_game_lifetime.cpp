/*
 * Starts unloading the loading scene and asks for the main hub view in one go, then waits a single
 * frame, not for either to finish.
 */
#include "game/hub/exploration_scout_mode_game_lifetime.h"

#include "engine/log/log.h"
#include "framework/boot/scene_loader.h"
#include "framework/objects/service_locator.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor {

Routine ExplorationScoutModeGameLifetime::RunSetup() {
  SetupHubUI();
  co_await NextFrame();
}

void ExplorationScoutModeGameLifetime::SetupHubUI() {
  if (hud_) return;
  const ServiceLocator& services = Services();
  Log("[LoadingScreen] UnloadLoadingScene");
  if (services.Contains<ISceneLoader>()) StartRoutine(services.SceneLoader().UnloadLoadingScene());
  // The view arrives through a callback, so self is checked in case this object is gone by then.
  services.Resolve<UI::UIManager>().LoadView(UI::ViewId::MainHub, [self = Ref(this)](UI::UIView* view) {
    if (self) self->hud_ = dynamic_cast<Hub::MainHubUIView*>(view);
  });
}

}  // namespace Vantor
