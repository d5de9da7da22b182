/*
 * Keeps two ordered maps that mirror each other, so that either side can be looked up directly. A
 * duplicate key or value makes Add throw with both maps unchanged. Iteration follows the order in
 * which pairs were added.
 */
#pragma once
#include "framework/collections/ordered_map.h"

namespace Ostrel::Nembra::Utilities {

// A map in both directions: each key has one value, and each value one key.
template <class TKey, class TValue>
class BijectiveDictionary {
 public:
  void Add(const TKey& key, const TValue& value) {
    if (ContainsByKey(key)) {
      throw InvalidArgument("Key already exists in dictionary. Keys and values must be unique.", "key");
    }
    // The value map refuses a duplicate without changing, and the key map is written only
    // afterwards. After Add(1, 5), Add(2, 5) throws and key 2 stays absent.
    if (!valueToKey_.Add(value, key)) {
      throw InvalidArgument("Value already exists in dictionary. Keys and values must be unique.", "value");
    }
    keyToValue_.Add(key, value);
  }

  bool ContainsByKey(const TKey& key) const { return keyToValue_.Contains(key); }
  bool ContainsByValue(const TValue& value) const { return valueToKey_.Contains(value); }
  // Both getters throw NotFound when there is no such entry.
  const TValue& GetByKey(const TKey& key) const { return keyToValue_.At(key); }
  const TKey& GetByValue(const TValue& value) const { return valueToKey_.At(value); }

  auto begin() const { return keyToValue_.begin(); }
  auto end() const { return keyToValue_.end(); }

 private:
  OrderedMap<TKey, TValue> keyToValue_;
  OrderedMap<TValue, TKey> valueToKey_;
};

}  // namespace Ostrel::Nembra::Utilities
