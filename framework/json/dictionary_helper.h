#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/math/colour.h"
#include "engine/text/date_time.h"
#include "framework/json/json_tools.h"

namespace Ostrel::Nembra::Utilities {

// Reads and adds the entries of a JSON dictionary. A missing entry gives `otherwise`; an entry of another kind is
// converted by JsonTools. `found` tells whether the entry exists.
namespace DictionaryHelper {

using Dictionary = JsonDictionary;
using Name = const std::string&;
template <class T>
using Map = OrderedMap<std::string, T>;
template <class T>
using IntMap = OrderedMap<int, T>;

// ---- shared parts ----

template <class T, class Convert>
T Read(const Dictionary& dict, Name name, T otherwise, bool* found, Convert convert) {
  const JsonValue* value = dict.Find(name);
  if (found) *found = value != nullptr;
  return value ? convert(*value) : otherwise;
}
template <class T>
void AddList(Dictionary& dict, Name name, const std::vector<T>& list) {
  if (!list.empty()) dict.AddNew(name, JsonList(list.begin(), list.end()));
}
template <class T, class Convert>
bool Append(const Dictionary& dict, Name name, std::vector<T>& list, Convert convert) {
  const JsonValue* value = dict.Find(name);
  if (!value) return false;
  if (const auto read = convert(*value)) list.insert(list.end(), read->begin(), read->end());
  return true;
}
template <class T, class Convert>
bool Replace(const Dictionary& dict, Name name, std::vector<T>& list, Convert convert) {
  std::vector<T> read;
  if (!Append(dict, name, read, convert)) return false;
  list = std::move(read);
  return true;
}

inline const std::string& Key(const std::string& key) { return key; }
inline std::string Key(int key) { return std::to_string(key); }
template <class K, class V>
void AddMap(Dictionary& dict, Name name, const OrderedMap<K, V>& map) {
  Dictionary inner;
  for (const auto& [key, value] : map) inner.Set(Key(key), value);
  if (!inner.Empty()) dict.AddNew(name, std::move(inner));
}
bool ReadDictionary(const Dictionary& dict, Name name, Dictionary& map);
template <class K, class V>
bool ReadMap(const Dictionary& dict, Name name, OrderedMap<K, V>& map) {
  Dictionary inner;
  if (!ReadDictionary(dict, name, inner)) return false;
  map.Clear();
  for (const auto& [key, value] : inner) map[JsonTools::ConvertTo<K>(key)] = JsonTools::ConvertTo<V>(value);
  return true;
}

// ---- single values ----

// ReadInt(dict, "Level", otherwise, &found)
template <class T, T (*Convert)(const JsonValue&)>
struct Reads {
  T operator()(const Dictionary& dict, Name name, T otherwise = T(), bool* found = nullptr) const {
    return Read(dict, name, std::move(otherwise), found, Convert);
  }
};
inline constexpr Reads<std::optional<std::string>, JsonTools::ReadString> ReadString{};
inline constexpr Reads<bool, JsonTools::ReadBool> ReadBool{};
inline constexpr Reads<std::int32_t, JsonTools::ReadInt> ReadInt{};
inline constexpr Reads<std::uint32_t, JsonTools::ReadUInt> ReadUInt{};
inline constexpr Reads<std::int64_t, JsonTools::ReadInt64> ReadInt64{};
inline constexpr Reads<std::uint64_t, JsonTools::ReadUInt64> ReadUInt64{};
inline constexpr Reads<float, JsonTools::ReadFloat> ReadFloat{};
inline constexpr Reads<double, JsonTools::ReadDouble> ReadDouble{};
template <class TEnum>
TEnum ReadEnum(const Dictionary& dict, Name name, TEnum otherwise, bool* found = nullptr) {
  return Read(dict, name, otherwise, found,
              [=](const JsonValue& value) { return JsonTools::ReadEnum(value, otherwise); });
}
template <class T>
T TryGetKeyValueOrDefault(const Dictionary& dict, Name name, T otherwise) {  // converts the entry if possible
  try {
    return Read(dict, name, otherwise, nullptr, JsonTools::ConvertTo<T>);
  } catch (const FormatError&) {
    return otherwise;
  }
}

// AddInt(dict, "Level", level)
// Adds nothing when the name exists already, nor when the value is the `usual` one, unless `addIfDefault` is true.
template <class T>
struct Adds {
  void operator()(Dictionary& dict, Name name, const T& value, const T& usual = T(), bool addIfDefault = false) const {
    if (value != usual || addIfDefault) dict.Add(name, value);
  }
};
inline constexpr Adds<std::string> AddString{};
inline constexpr Adds<bool> AddBool{};
inline constexpr Adds<std::int32_t> AddInt{};
inline constexpr Adds<std::uint32_t> AddUInt{};
inline constexpr Adds<std::int64_t> AddInt64{};
inline constexpr Adds<std::uint64_t> AddULong{};
inline constexpr Adds<float> AddFloat{};
inline constexpr Adds<double> AddDouble{};
template <class TEnum>
void AddEnum(Dictionary& dict, Name name, TEnum value, TEnum usual, bool addIfDefault = false) {
  Adds<TEnum>()(dict, name, value, usual, addIfDefault);
}

// ---- vectors, colours, dates ----

// Vectors and colours replace an existing entry. `found` here tells whether the entry could be read.
inline void AddVector2(Dictionary& dict, Name name, Vec2 v) { dict.Set(name, JsonList{v.x, v.y}); }
inline void AddVector3(Dictionary& dict, Name name, Vec3 v) { dict.Set(name, JsonList{v.x, v.y, v.z}); }
inline void AddQuaternion(Dictionary& dict, Name name, Quat q) { dict.Set(name, JsonList{q.x, q.y, q.z, q.w}); }
Vec2 ReadVector2(const Dictionary& dict, Name name, Vec2 otherwise = Vec2(0), bool* found = nullptr);
Vec3 ReadVector3(const Dictionary& dict, Name name, Vec3 otherwise = Vec3(0), bool* found = nullptr);
Quat ReadQuaternion(const Dictionary& dict, Name name, Quat otherwise = NoRotation, bool* found = nullptr);
// "#RRGGBB", or "#RRGGBBAA" unless it is opaque.
void WriteColorAsHexString(Dictionary& dict, Name name, Colour colour);
Colour ReadColorFromHexString(const Dictionary& dict, Name name, bool& found, Colour otherwise);
Colour ReadColor(const Dictionary& dict, Name name, bool& found);  // reads "RGBA(1, 0.5, 0, 1)"; black when that fails
inline void AddDateTime(Dictionary& dict, Name name, DateTime date) { dict.AddNew(name, date.ToString()); }
DateTime ReadDateTime(const Dictionary& dict, Name name, bool& found, DateTime otherwise);

// ---- lists and nested dictionaries ----

// Empty lists and dictionaries are not added, and an existing name throws an error. A read returns false, and changes
// nothing, when there is no such entry.
inline void AddIntList(Dictionary& dict, Name name, const std::vector<int>& list) { AddList(dict, name, list); }
inline void AddStringList(Dictionary& dict, Name name, const std::vector<std::string>& list,
                          bool addIfDefault = false) {
  if (list.empty() && addIfDefault) dict.AddNew(name, JsonList());
  AddList(dict, name, list);
}
template <class TEnum>
void AddEnumList(Name name, const std::vector<TEnum>& list, Dictionary& dict) {
  dict.AddNew(name, JsonList(list.begin(), list.end()));
}
void AddDateTimeList(Dictionary& dict, Name name, const std::vector<DateTime>& list);
void AddDictionaryStringStringList(Dictionary& dict, Name name, const std::vector<Map<std::string>>& list);
// ReadIntList and ReadBoolList append to the list.
inline bool ReadIntList(const Dictionary& dict, Name name, std::vector<int>& list) {
  return Append(dict, name, list, JsonTools::ReadIntList);
}
inline bool ReadBoolList(const Dictionary& dict, Name name, std::vector<bool>& list) {
  return Append(dict, name, list, JsonTools::ReadBoolList);
}
// The functions below replace the list.
inline bool ReadStringList(const Dictionary& dict, Name name, std::vector<std::string>& list) {
  return Replace(dict, name, list, JsonTools::ReadStringList);
}
inline bool ReadStringListList(const Dictionary& dict, Name name,
                               std::vector<std::vector<std::optional<std::string>>>& list) {
  return Replace(dict, name, list, JsonTools::ReadStringListList);
}
template <class TEnum>
bool ReadEnumList(const Dictionary& dict, Name name, std::vector<TEnum>& list) {
  return Replace(dict, name, list, JsonTools::ReadEnumList<TEnum>);
}
bool ReadJSONList(const Dictionary& dict, Name name, JsonList& list);
// Also false when a date cannot be parsed.
bool ReadDateTimeList(const Dictionary& dict, Name name, std::vector<DateTime>& list);

inline void AddDictionary(Dictionary& dict, Name name, const Dictionary& inner) {
  if (!inner.Empty()) dict.AddNew(name, inner);
}
inline void AddDictionaryStringString(Dictionary& dict, Name name, const Map<std::string>& map) {
  AddMap(dict, name, map);
}
inline void AddDictionaryStringBool(Dictionary& dict, Name name, const Map<bool>& map) { AddMap(dict, name, map); }
inline void AddDictionaryIntString(Dictionary& dict, Name name, const IntMap<std::string>& map) {
  AddMap(dict, name, map);
}
inline bool ReadDictionaryStringString(const Dictionary& dict, Name name, Map<std::string>& map) {
  return ReadMap(dict, name, map);
}
inline bool ReadDictionaryStringBool(const Dictionary& dict, Name name, Map<bool>& map) {
  return ReadMap(dict, name, map);
}
inline bool ReadDictionaryIntString(const Dictionary& dict, Name name, IntMap<std::string>& map) {
  return ReadMap(dict, name, map);
}
inline bool ReadDictionaryIntInt(const Dictionary& dict, Name name, IntMap<int>& map) {
  return ReadMap(dict, name, map);
}
bool ReadDictionaryStringStringList(const Dictionary& dict, Name name, Map<std::vector<std::string>>& map);

// Compares the contents. A number equals the same number of another type, and its text.
bool DictionaryEquals(const Dictionary& a, const Dictionary& b);

}  // namespace DictionaryHelper

}  // namespace Ostrel::Nembra::Utilities
