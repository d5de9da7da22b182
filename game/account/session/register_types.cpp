/*
 * Makes the types of the account session known to the engine, each under a text name that equals
 * its class name without the namespace.
 */
#include "engine/data/register.h"
#include "game/account/session/auth_provider_status_button.h"
#include "game/account/session/backend_manager.h"
#include "game/account/session/download_remote_configuration.h"
#include "game/account/session/firebase_tolvane_manager.h"
#include "game/account/session/game_coordinator.h"
#include "game/account/session/link_device_popup.h"

// The folder's path is the template argument, so this specialization serves exactly one folder.
template <>
void engine::RegisterFolder<"game/account/session">() {
  using namespace Vantor;
  Register<AuthProviderSettings>("AuthProviderSettings");
  Register<AuthProviderStatusButton>("AuthProviderStatusButton");
  Register<BackendManager>("BackendManager");
  Register<DownloadRemoteConfiguration>("DownloadRemoteConfiguration");
  Register<FirebaseTolvaneManager>("FirebaseTolvaneManager");
  Register<GameCoordinator>("GameCoordinator");
  // The nested namespace UI is left out of the name too.
  Register<UI::LinkDevicePopup>("LinkDevicePopup");
}
