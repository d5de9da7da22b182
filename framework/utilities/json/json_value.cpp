/*
 * A dictionary that keeps its entries in the order they were added and finds them by a linear
 * search. Set replaces or appends, while Add insists on a new name, so names stay unique.
 */
#include "framework/utilities/json/json_value.h"

#include <algorithm>

#include "engine/errors/errors.h"

namespace Ostrel::Nembra::Utilities::Serialization {

JsonDictionary::JsonDictionary() = default;
JsonDictionary::JsonDictionary(std::initializer_list<Entry> entries) {
  // Going through Set lets a repeated name keep its first place but take the last value: a=1, b=2,
  // a=3 becomes a=3, b=2.
  for (const Entry& entry : entries) Set(entry.first, entry.second);
}
JsonDictionary::~JsonDictionary() = default;
JsonDictionary::JsonDictionary(const JsonDictionary&) = default;
JsonDictionary::JsonDictionary(JsonDictionary&&) noexcept = default;
JsonDictionary& JsonDictionary::operator=(const JsonDictionary&) = default;
JsonDictionary& JsonDictionary::operator=(JsonDictionary&&) noexcept = default;

// Returns null for an unknown name. The pointer may dangle after a new entry is added, since the
// entries can move.
const JsonValue* JsonDictionary::Find(std::string_view name) const {
  const auto found = std::ranges::find(entries_, name, &Entry::first);
  return found == entries_.end() ? nullptr : &found->second;
}

void JsonDictionary::Set(std::string_view name, JsonValue value) {
  const auto found = std::ranges::find(entries_, name, &Entry::first);
  if (found == entries_.end()) {
    entries_.emplace_back(name, std::move(value));
  } else {
    found->second = std::move(value);
  }
}

void JsonDictionary::Add(std::string_view name, JsonValue value) {
  if (Has(name)) throw InvalidArgument("There is already an entry \"" + std::string(name) + "\"", "name");
  entries_.emplace_back(name, std::move(value));
}

std::size_t JsonDictionary::Size() const { return entries_.size(); }
const JsonDictionary::Entry* JsonDictionary::begin() const { return entries_.data(); }
// For an empty dictionary this equals begin, so loops do nothing.
const JsonDictionary::Entry* JsonDictionary::end() const { return entries_.data() + entries_.size(); }

}  // namespace Ostrel::Nembra::Utilities::Serialization
