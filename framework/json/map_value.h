/*
 * Converts a map to a data record whose member names are the keys as text, and back. The values
 * are left to the Value of their own type, and reading and copying clear the target first, so none
 * of its former entries survive.
 */
#pragma once
#include <string>

#include "engine/data/describe.h"
#include "framework/collections/ordered_map.h"
#include "framework/json/json_tools.h"

// Allows described fields to be maps: {"Pebble": 3, "Ember": 5}. Keys are texts, whole numbers or enumerations.
template <class K, class V>
struct engine::Value<Ostrel::Nembra::Utilities::OrderedMap<K, V>> {
  using Map = Ostrel::Nembra::Utilities::OrderedMap<K, V>;

  static void Read(Map& to, const DataNode& data, const Reader& reader) {
    to.Clear();
    for (const auto& [name, value] : data.Members()) {
      // Settled before to[*key] below, so a name that fits no key creates no entry.
      const std::optional<K> key = KeyFrom(name);
      if (!key) {
        reader.Inside(name).Complain("no such key");
      } else if (!reader.OfMessage || !value.IsNull()) {
        // In a message a null counts as an absent entry; otherwise it reaches the Value of V like
        // any other value.
        Value<V>::Read(to[*key], value, reader.Inside(name));
      }
    }
  }
  static void Copy(Map& to, const Map& from, const Copier& copier) {
    to.Clear();
    for (const auto& [key, value] : from) Value<V>::Copy(to[key], value, copier);
  }
  static void Write(const Map& from, DataWriter& data) {
    data.SetRecord();
    for (const auto& [key, value] : from) {
      DataWriter member = data.Member(Format("{0}", key));
      Value<V>::Write(value, member);
    }
  }

 private:
  static std::optional<K> KeyFrom(const std::string& name) {
    if constexpr (std::is_enum_v<K>) {
      return Ostrel::Nembra::Utilities::EnumFromText<K>(name);
    } else if constexpr (std::is_arithmetic_v<K>) {
      return ParseNumber<K>(name);
    } else {
      return K(name);
    }
  }
};
