/*
 * Decides which backend the game talks to, and makes the connection when it is first needed. The
 * service locator holds it, so later calls get the same one.
 */
#include "game/account/session/backend_connection.h"

#include "framework/files/player_prefs_plus.h"
#include "framework/objects/service_locator.h"
#include "framework/platform/runtime_command_line.h"

namespace Vantor {

std::string BackendAddress() {
  std::string address = RuntimeCommandLine::ValueOf(RuntimeCommandLine::GetCommandLineArgs(), "--backend");
  return address.empty() ? PlayerPrefsPlus::GetString("Backend").value_or("") : address;
}

Connection& BackendConnection() {
  ServiceLocator& services = Services();
  // A connection that was registered earlier is kept, and the address is then not read here.
  if (!services.Contains<Connection>())
    services.Register(std::shared_ptr<Connection>(ConnectToBackend(BackendAddress())));
  return services.Resolve<Connection>();
}

}  // namespace Vantor
