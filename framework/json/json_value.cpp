/*
 * Fills dictionaries entry by entry. The list constructor goes through Set, so the last of several
 * entries with one name wins, while AddNew keeps the first and throws.
 */
#include "framework/json/json_value.h"

#include "engine/errors/errors.h"

namespace Ostrel::Nembra::Utilities {

JsonDictionary::JsonDictionary() = default;
JsonDictionary::JsonDictionary(std::initializer_list<std::pair<std::string, JsonValue>> entries) {
  for (const auto& [name, value] : entries) Set(name, value);
}

void JsonDictionary::Set(const std::string& name, JsonValue value) { (*this)[name] = std::move(value); }

void JsonDictionary::AddNew(const std::string& name, JsonValue value) {
  if (!Add(name, std::move(value))) throw InvalidArgument("There is already an entry \"" + name + "\"", "name");
}

}  // namespace Ostrel::Nembra::Utilities
