#pragma once
#include "engine/text/format.h"
#include "framework/collections/ordered_map.h"

namespace Ostrel::Nembra::Utilities {

// Counts how often each value was added: counter.Saw(a).MoreThan(b). Throws NotFound for a value that was never added.
template <class T>
class FrequencyCounter {
 public:
  class Query {
   public:
    bool MoreThan(const T& other) const { return counter_.GetCount(value_) > counter_.GetCount(other); }
    bool TheSameNumberOfTimesAs(const T& other) const { return counter_.GetCount(value_) == counter_.GetCount(other); }
    bool LessThan(const T& other) const { return counter_.GetCount(value_) < counter_.GetCount(other); }

   private:
    friend class FrequencyCounter;
    Query(const FrequencyCounter& counter, const T& value) : counter_(counter), value_(value) {}
    const FrequencyCounter& counter_;
    T value_;
  };

  void Add(const T& object) { ++counts_[object]; }
  template <class Objects>
  void AddRange(const Objects& objects) {
    for (const auto& object : objects) Add(object);
  }
  int GetCount(const T& object) const { return counts_.At(object); }
  int operator[](const T& object) const { return GetCount(object); }
  Query Saw(const T& someObject) const { return Query(*this, someObject); }

  // Pairs of value and count, in the order in which the values were first added.
  auto begin() const { return counts_.begin(); }
  auto end() const { return counts_.end(); }
  std::string ToString() const {  // a line for each value
    std::string text;
    for (const auto& [object, count] : counts_) text += Format("{0}: {1}\n", object, count);
    return text;
  }

 private:
  OrderedMap<T, int> counts_;
};

}  // namespace Ostrel::Nembra::Utilities
