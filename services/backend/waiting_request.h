#pragma once
#include <functional>
#include <nlohmann/json.hpp>
#include <set>
#include <string>

#include "services/backend/connection.h"

namespace services {

// A request in the outbox, in memory and on the disk.
struct WaitingRequest {
  std::string User, Procedure, Id;
  Json Arguments;
  bool IsStuck = false;  // two tries have brought no final answer, though the backend is there

  bool ChangesBag() const { return MayChangeBag(Procedure, Arguments); }
  Json Stored() const { return {{"user", User}, {"procedure", Procedure}, {"arguments", Arguments}}; }
  // Hands each stored request to `read`. Returns why the last damaged one cannot be read, or an empty text.
  static std::string Each(const Json& stored, const std::function<void(WaitingRequest)>& read);
};

std::set<std::string> UpdatedPropertiesOf(const Json& arguments);  // "12 level", for item 12
bool UpdatesAny(const Json& arguments, const std::set<std::string>& properties);

}  // namespace services
