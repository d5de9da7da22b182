/*
 * Reads stored requests back and tells which item properties a request updates. Each turns stored
 * entries into requests one at a time, while UpdatedPropertiesOf and UpdatesAny let a caller see
 * whether two requests touch the same property.
 */
#include "services/backend/waiting_request.h"

#include <algorithm>

namespace services {

// A missing field throws. IsStuck is not stored, so a request that is read back starts as not
// stuck.
static WaitingRequest From(const Json& stored) {
  const Json& arguments = stored.at("arguments");
  // The values are thrown away: the point is that an amount of the wrong type fails here, where
  // Each can skip the entry.
  for (const Json& amount : arguments.value("currencies", Json::object())) amount.get<std::int64_t>();  // may throw
  return {stored.at("user"), stored.at("procedure"), arguments.at("request"), arguments};
}

std::string WaitingRequest::Each(const Json& stored, const std::function<void(WaitingRequest)>& read) {
  std::string problem;
  for (const Json& one : stored) {
    // One try for each entry, so a damaged one does not cost those after it. It also catches what
    // `read` throws.
    try {
      read(From(one));
    } catch (const std::exception& error) {
      problem = error.what();
    }
  }
  return problem;
}

std::set<std::string> UpdatedPropertiesOf(const Json& arguments) {
  std::set<std::string> updated;
  const Json updates = arguments.value("updates", Json());  // statistics have a list of their own kind there
  if (updates.is_object())
    for (const auto& [item, properties] : updates.items())
      for (const Json& kind : properties)
        for (const auto& [name, value] : kind.items()) updated.insert(item + " " + name);
  // Names that are granted count as updates too: the pair ["12", "level"] gives "12 level", in the
  // same form as above.
  for (const Json& name : arguments.value("nameGranted", Json::array()))
    updated.insert(name.at(0).get<std::string>() + " " + name.at(1).get<std::string>());
  return updated;
}

bool UpdatesAny(const Json& arguments, const std::set<std::string>& properties) {
  return !properties.empty() && std::ranges::any_of(UpdatedPropertiesOf(arguments), [&](const std::string& property) {
    return properties.contains(property);
  });
}

}  // namespace services
