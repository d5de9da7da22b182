#pragma once
#include "services/backend/change.h"
#include "services/backend/connection.h"
#include "services/backend/game_server_client.h"

namespace services {

// How the backend writes things.
std::shared_ptr<const IInventoryItem> ItemFrom(const Json& json);
Amounts AmountsFrom(const Json& json);
Account AccountFrom(const Json& json);
Json ToJson(const Change& change);
Change ChangeFrom(const Json& json);

}  // namespace services
