#pragma once
#include <nlohmann/json.hpp>

#include "services/backend/achievements_system.h"
#include "services/backend/change.h"
#include "services/backend/connection.h"
#include "services/backend/game_server_client.h"
#include "services/backend/store_system.h"
#include "services/backend/unlockables_system.h"

namespace services {

// Conversions between the game's types and the backend's JSON.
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
std::int64_t AmountFrom(const Json& json, const char* member);  // returns 0 if there is no such member
Amounts AmountsFrom(const Json& json);
AvailableRewards RewardsFrom(const Json& json);
GrantedReward GrantedFrom(const Json& answer);  // `answer`: the answer to any request that brings rewards
Entries<Entries<std::string>> PlacementsFrom(const Json& json);
Account AccountFrom(const Json& json);
Session SessionFrom(const Json& json);  // throws Unreachable if the tokens make no sense
std::vector<Achievement> AchievementsFrom(const Json& json);
Ware WareFrom(const Json& json);
Unlockable UnlockableFrom(const Json& json);  // an empty object is a free place
Json ToJson(const Change& change);
Json ToJson(const AvailableRewards& rewards);

// Returns the answer if all of it can be read, else throws Unreachable: half an answer would show the player a wrong
// purse.
Json Checked(const std::string& procedure, Json answer);

}  // namespace services
