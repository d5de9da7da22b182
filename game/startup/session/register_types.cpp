/*
 * Makes the boot steps that connect and prepare the player's session known to the engine under
 * text names, together with the view for signing in. It lists names and types only. The order of
 * the lines is alphabetical and says nothing about the order in which the steps have to run.
 */
#include "engine/data/register.h"
#include "game/startup/session/login_view.h"
#include "game/startup/session/misc_shared_boot_steps.h"
#include "game/startup/session/session_boot_steps.h"

template <>
void engine::RegisterFolder<"game/startup/session">() {
  using namespace Vantor;
  Register<DailyLoginBootStep>("DailyLoginBootStep");
  Register<EnsureStartingPerksBootStep>("EnsureStartingPerksBootStep");
  Register<FetchSatoriFlagsBootStep>("FetchSatoriFlagsBootStep");
  Register<InitializeBackendManagerBootStep>("InitializeBackendManagerBootStep");
  Register<InitializeCustomMetaDataSystemBootStep>("InitializeCustomMetaDataSystemBootStep");
  Register<InitializePersistentDataSOBootStep>("InitializePersistentDataSOBootStep");
  Register<InitializeSaveDataStorageBootStep>("InitializeSaveDataStorageBootStep");
  Register<InitializeTolvaneFirebaseBootStep>("InitializeTolvaneFirebaseBootStep");
  Register<MiscSharedBootSteps>("MiscSharedBootSteps");
  Register<PromptForInternetConnectionBootStep>("PromptForInternetConnectionBootStep");
  Register<UI::UI_LoginView>("UI_LoginView");
}
