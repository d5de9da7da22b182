#pragma once
#include <exception>
#include <optional>
#include <utility>

#include "engine/log/log.h"
#include "framework/json/parsable_element.h"

namespace Ostrel::Nembra::Utilities {

// Records, lists of records and maps in a JSON dictionary. T is an IParsableJsonListElement with a default constructor.
// Adding an existing name throws; reads return false when there is no such entry.
namespace DictionaryHelper {

// ---- shared parts ----

template <class Kind>
const Kind* Nested(const JsonDictionary& dict, const std::string& name) {
  const JsonValue* value = dict.Find(name);
  return value ? value->As<Kind>() : nullptr;
}

template <class T>
std::optional<JsonValue> Stored(const T& value) {
  if constexpr (std::derived_from<T, IParsableJsonListElement>) {
    return IParsableJsonListElementMethods::JsonValueOf(value);
  } else if constexpr (std::is_enum_v<T>) {
    return EnumText(value);
  } else if constexpr (std::same_as<T, std::vector<int>>) {
    return value.empty() ? std::nullopt : std::optional(JsonValue(JsonList(value.begin(), value.end())));
  } else {
    return value;
  }
}
template <class T>
std::optional<T> Restored(const JsonValue& value, const T& otherwise) {
  if constexpr (std::is_enum_v<T>) {
    return EnumFromText<T>(JsonTools::Text(value));
  } else if constexpr (std::same_as<T, std::vector<int>>) {
    return JsonTools::ReadIntList(value).value_or(otherwise);
  } else if constexpr (std::same_as<T, int>) {
    return value.As<std::int64_t>() ? JsonTools::ReadInt(value) : otherwise;
  } else {
    return JsonTools::Text(value);
  }
}

// The record and what its FromDict returned. None when the value is no dictionary or FromDict throws.
template <class T>
std::optional<std::pair<T, bool>> RecordFrom(const std::string& key, const JsonValue& value) {
  const auto* stored = value.As<JsonDictionary>();
  if (!stored) return {};
  try {
    T record;
    const bool accepted = record.FromDict(*stored);
    return std::pair(std::move(record), accepted);
  } catch (const std::exception&) {
    LogException(std::current_exception(), "The stored record " + key + " cannot be read");
    return {};
  }
}
template <class K, class T, class KeyText, class ToValue>
void AddMap(const std::string& name, const OrderedMap<K, T>& map, JsonDictionary& dict, KeyText keyText,
            ToValue toValue) {
  JsonDictionary inner;
  for (const auto& [key, value] : map) {
    if (const std::optional<JsonValue> stored = toValue(value))
      inner.Add(keyText(key), *stored);  // of two values with one key the first is kept
  }
  dict.AddNew(name, std::move(inner));
}

// ---- records ----

template <class T>
void AddObject(const std::string& name, const T& record, JsonDictionary& dict) {  // replaces an existing entry
  if (auto own = record.ToDict(); own && !own->Empty()) dict.Set(name, std::move(*own));
}
template <class T>
bool ReadObject(const JsonDictionary& dict, const std::string& name, T& record) {
  const JsonDictionary* stored = Nested<JsonDictionary>(dict, name);
  return stored && record.FromDict(*stored);
}

template <class T>
JsonList ToDictListToObjectList(const std::vector<T>& list) {
  JsonList all;
  for (const T& record : list) all.push_back(IParsableJsonListElementMethods::JsonValueOf(record));
  return all;
}
// Appends those elements that are dictionaries.
template <class T>
void ObjectListToFromDictList(const JsonList& list, std::vector<T>& data) {
  for (const JsonValue& element : list) {
    if (const auto* stored = element.As<JsonDictionary>()) data.emplace_back().FromDict(*stored);
  }
}
template <class T>
void AddCustomList(const std::string& name, const std::vector<T>& list, JsonDictionary& dict) {
  if (!list.empty()) dict.AddNew(name, ToDictListToObjectList(list));
}
template <class T>
bool ReadCustomList(const JsonDictionary& dict, const std::string& name, std::vector<T>& list) {
  const JsonList* stored = Nested<JsonList>(dict, name);
  if (stored) ObjectListToFromDictList(*stored, list);
  return stored != nullptr;
}
template <class T>
bool ReadCustomListList(const JsonDictionary& dict, const std::string& name, std::vector<std::vector<T>>& lists) {
  const JsonList* stored = Nested<JsonList>(dict, name);
  if (!stored) return dict.Contains(name);
  for (const JsonValue& element : *stored) {
    std::vector<T>& list = lists.emplace_back();
    if (const auto* inner = element.As<JsonList>()) ObjectListToFromDictList(*inner, list);
  }
  return true;
}

template <class T>
void AddStringKeyDictionary(const std::string& name, const Map<T>& map, JsonDictionary& dict) {
  AddMap(
      name, map, dict, [](const std::string& key) { return key; }, Stored<T>);
}
template <class T>
bool ReadStringKeyDictionary(const JsonDictionary& dict, const std::string& name, Map<T>& map) {
  if (const auto* stored = Nested<JsonDictionary>(dict, name)) {
    for (const auto& [key, value] : *stored) {
      if (const auto* record = value.template As<JsonDictionary>()) (map[key] = T()).FromDict(*record);
    }
  }
  return dict.Contains(name);
}

// Maps with enumerations as keys, whose values are integers, texts, enumerations, lists of integers or records. Reading
// keeps entries under other keys. At an unknown key it stops and returns false; maps of records skip such keys, and
// records that throw. A missing map counts as an empty one.
template <class TEnum, class T>
void AddEnumKeyDictionary(const std::string& name, const OrderedMap<TEnum, T>& map, JsonDictionary& dict) {
  AddMap(name, map, dict, EnumText<TEnum>, Stored<T>);
}
template <class TEnum, class T>
bool ReadEnumKeyDictionary(const JsonDictionary& dict, const std::string& name, OrderedMap<TEnum, T>& map,
                           T otherwise = {}) {
  const auto* stored = Nested<JsonDictionary>(dict, name);
  if (!stored) return true;
  for (const auto& [keyText, value] : *stored) {
    const std::optional<TEnum> key = EnumFromText<TEnum>(keyText);
    if constexpr (std::derived_from<T, IParsableJsonListElement>) {
      if (auto record = RecordFrom<T>(keyText, value); key && record) map[*key] = std::move(record->first);
    } else {
      const std::optional<T> read = key ? Restored(value, otherwise) : std::nullopt;
      if (!read) return false;
      map[*key] = *read;
    }
  }
  return true;
}

}  // namespace DictionaryHelper

namespace JsonHelper {

// JSON texts that consist of one map of records with an enumeration as key. Reading skips entries that cannot be read.
template <class TEnum, class TValue>
std::string EnumKeyDictionaryToJson(const OrderedMap<TEnum, TValue>& valueDict) {
  JsonDictionary dict;
  for (const auto& [key, value] : valueDict)
    dict.Add(EnumText(key), IParsableJsonListElementMethods::JsonValueOf(value));
  return toJson(dict);
}
template <class TEnum, class TValue>
OrderedMap<TEnum, TValue> EnumKeyDictionaryFromJson(std::string_view jsonString) {
  OrderedMap<TEnum, TValue> map;
  for (const auto& [keyText, value] : dictionaryFromJson(jsonString).value_or(JsonDictionary())) {
    const std::optional<TEnum> key = EnumFromText<TEnum>(keyText);
    auto record = DictionaryHelper::RecordFrom<TValue>(keyText, value);
    if (key && record && record->second) map[*key] = std::move(record->first);
  }
  return map;
}

}  // namespace JsonHelper

}  // namespace Ostrel::Nembra::Utilities
