/*
 * Gives an insertion-ordered map a data form of two parallel lists, where entry i of one belongs
 * to entry i of the other. The Value specialization reads, copies and writes that form, handing
 * keys and values to the Value of their own types.
 */
#pragma once
#include "engine/data/describe.h"
#include "framework/collections/ordered_map.h"

namespace Ostrel::Nembra::Utilities {

// A map in data: {"Keys": […], "Values": […]}. The last value of a repeated key counts.
template <class TKey, class TValue>
class SerializableDictionary : public OrderedMap<TKey, TValue> {};

}  // namespace Ostrel::Nembra::Utilities

template <class TKey, class TValue>
struct engine::Value<Ostrel::Nembra::Utilities::SerializableDictionary<TKey, TValue>> {
  using Map = Ostrel::Nembra::Utilities::SerializableDictionary<TKey, TValue>;

  static void Read(Map& to, const DataNode& data, const Reader& reader) {
    std::vector<TKey> keys;
    std::vector<TValue> values;
    Value<std::vector<TKey>>::Read(keys, data.Member("Keys"), reader.Inside("Keys"));
    Value<std::vector<TValue>>::Read(values, data.Member("Values"), reader.Inside("Values"));
    // After the complaint, the loop below pairs only the shorter length: 3 keys and 2 values give
    // at most 2 entries.
    if (keys.size() != values.size()) reader.Complain("not as many values as keys");
    to.Clear();
    // A repeated key keeps its first position but takes the later value: keys a, b, a with values
    // 1, 2, 3 give a: 3, b: 2.
    for (std::size_t i = 0; i < std::min(keys.size(), values.size()); ++i) to[keys[i]] = std::move(values[i]);
  }
  static void Copy(Map& to, const Map& from, const Copier& copier) {
    // Clearing comes first, so both arguments must be different maps.
    to.Clear();
    for (const auto& [key, value] : from) Value<TValue>::Copy(to[key], value, copier);
  }
  static void Write(const Map& from, DataWriter& data) {
    data.SetRecord();
    DataWriter keys = data.Member("Keys");
    keys.SetList();
    for (const auto& entry : from) {
      DataWriter next = keys.Append();
      Value<TKey>::Write(entry.first, next);
    }
    DataWriter values = data.Member("Values");  // makes `keys` invalid, which is complete by now
    values.SetList();
    // Same iteration order as for the keys, which keeps the two lists aligned.
    for (const auto& entry : from) {
      DataWriter next = values.Append();
      Value<TValue>::Write(entry.second, next);
    }
  }
};
