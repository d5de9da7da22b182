#pragma once
#include <list>
#include <unordered_map>
#include <utility>

#include "engine/errors/errors.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// A map that iterates in the order in which keys were added. References to a value are valid until its key is removed.
template <class TKey, class TValue, class Hash = std::hash<TKey>, class Same = std::equal_to<TKey>>
class OrderedMap {
 public:
  using value_type = std::pair<TKey, TValue>;
  using const_iterator = typename std::list<value_type>::const_iterator;

  OrderedMap() = default;
  OrderedMap(OrderedMap&&) = default;
  OrderedMap& operator=(OrderedMap&&) = default;
  OrderedMap(const OrderedMap& other) {
    for (const auto& [key, value] : other) Add(key, value);
  }
  OrderedMap& operator=(const OrderedMap& other) { return *this = OrderedMap(other); }

  int Count() const { return static_cast<int>(entries_.size()); }
  bool Contains(const TKey& key) const { return places_.contains(key); }
  TValue* Find(const TKey& key) {  // null when there is none
    const auto place = places_.find(key);
    return place == places_.end() ? nullptr : &place->second->second;
  }
  const TValue* Find(const TKey& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  const TValue& At(const TKey& key) const {
    if (const TValue* value = Find(key)) return *value;
    throw NotFound("The given key was not present in the dictionary.");
  }

  bool Add(TKey key, TValue value) {  // false, without a change, when the key exists already
    if (Contains(key)) return false;
    entries_.emplace_back(key, std::move(value));
    places_.emplace(std::move(key), std::prev(entries_.end()));
    return true;
  }
  TValue& operator[](const TKey& key) {  // adds an empty value for a new key
    if (TValue* value = Find(key)) return *value;
    Add(key, TValue{});
    return entries_.back().second;
  }
  bool Remove(const TKey& key) {
    const auto place = places_.find(key);
    if (place == places_.end()) return false;
    entries_.erase(place->second);
    places_.erase(place);
    return true;
  }
  void Clear() {
    entries_.clear();
    places_.clear();
  }

  const_iterator begin() const { return entries_.begin(); }
  const_iterator end() const { return entries_.end(); }
  friend bool operator==(const OrderedMap& a, const OrderedMap& b) { return a.entries_ == b.entries_; }

 private:
  std::list<value_type> entries_;
  std::unordered_map<TKey, typename std::list<value_type>::iterator, Hash, Same> places_;
};

}  // namespace Ostrel::Nembra::Utilities
