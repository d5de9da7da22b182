#include "engine/data/register.h"
#include "game/startup/session/session_boot_steps.h"

template <>
void engine::RegisterFolder<"game/startup/session">() {
  using namespace Vantor;
  Register<FetchSatoriFlagsBootStep>("FetchSatoriFlagsBootStep");
  Register<InitializeBackendManagerBootStep>("InitializeBackendManagerBootStep");
}
