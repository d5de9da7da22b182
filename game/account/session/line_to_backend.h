#pragma once
#include "game/names.h"
#include "services/backend/connection.h"

namespace Vantor {

// The game's one way to its backend, made when it is first asked for: to the address behind --backend, else to the one
// in the setting "Backend", else to the service on this device.
Connection& LineToBackend();

}  // namespace Vantor
