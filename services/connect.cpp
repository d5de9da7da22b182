/*
 * Chooses the backend by its address: an empty one gives a LocalService, any other a RemoteService
 * for it. The caller owns the result.
 */
#include "services/local/local_service.h"
#include "services/remote/remote_service.h"

namespace services {

engine::Owned<Connection> ConnectToBackend(const std::string& address) {
  if (address.empty()) return engine::MakeOwned<LocalService>();
  return engine::MakeOwned<RemoteService>(address);
}

}  // namespace services
