#pragma once
#include "game/names.h"
#include "services/backend/connection.h"

namespace Vantor {

// The connection to the backend, made at the first call. Its address comes from the option --backend, or else from the
// setting "Backend". Without an address the backend runs inside the game.
Connection& BackendConnection();
std::string BackendAddress();  // empty for the backend inside the game

}  // namespace Vantor
