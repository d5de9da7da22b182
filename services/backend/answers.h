#pragma once
#include <nlohmann/json.hpp>

#include "services/backend/achievements_system.h"
#include "services/backend/change.h"
#include "services/backend/connection.h"
#include "services/backend/game_server_client.h"
#include "services/backend/store_system.h"
#include "services/backend/unlockables_system.h"

namespace services {

// How the backend writes things.
template <class T>
Entries<T> EntriesFrom(const Json& json) {
  Entries<T> entries;
  entries.reserve(json.size());
  for (const auto& [name, value] : json.items()) entries.emplace_back(name, value.template get<T>());
  return entries;
}
template <class T>
Json ToJson(const Entries<T>& entries) {
  Json json = Json::object();
  for (const auto& [name, value] : entries) json[name] = value;
  return json;
}
std::shared_ptr<const IInventoryItem> ItemFrom(const Json& json);
std::int64_t AmountFrom(const Json& json, const char* member);  // 0 without one
Amounts AmountsFrom(const Json& json);
AvailableRewards RewardsFrom(const Json& json);
GrantedReward GrantedFrom(const Json& answer);  // to a request that brings gifts
Entries<Entries<std::string>> PlacementsFrom(const Json& json);
Account AccountFrom(const Json& json);
std::vector<Achievement> AchievementsFrom(const Json& json);
Ware WareFrom(const Json& json);
Unlockable UnlockableFrom(const Json& json);  // an empty object is a free place
Json ToJson(const Change& change);
Json ToJson(const AvailableRewards& rewards);

// Gives the answer back once all of it could be read. Unreachable when it is not what the procedure gives: who takes
// over half of an answer shows the player what he does not have.
Json Checked(const std::string& procedure, Json answer);

}  // namespace services
