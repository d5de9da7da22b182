#pragma once
#include <nlohmann/json.hpp>

#include "services/backend/change.h"
#include "services/backend/connection.h"
#include "services/backend/game_server_client.h"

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
inline Amounts AmountsFrom(const Json& json) { return EntriesFrom<std::int64_t>(json); }
Account AccountFrom(const Json& json);
Json ToJson(const Change& change);

}  // namespace services
