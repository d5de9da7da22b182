/*
 * Keeps integers in a dense vector, with a map from each one to its index. Both must change
 * together: the vector makes a random pick one index access, and the map finds an item without a
 * search. Removing changes the order of the items.
 */
#pragma once
#include <span>
#include <unordered_map>
#include <vector>

#include "engine/errors/errors.h"
#include "framework/random/system_random.h"
#include "game/names.h"

namespace Vantor::ExplorationScoutMode {

// A set of integers with random selection in constant time.
class FastDataStructure {
 public:
  void Add(int item) {
    // A duplicate leaves both containers as they were. The size before push_back is the new item's
    // index.
    if (slots_.try_emplace(item, items_.size()).second) items_.push_back(item);
  }
  bool Remove(int item) {  // moves the last item into the gap
    const auto found = slots_.find(item);
    if (found == slots_.end()) return false;
    // From 5, 8, 9, removing 5 moves 9 to index 0 and leaves 9, 8. If the item is itself the last,
    // these lines write it onto itself. The erase must come after them, or this line would put the
    // item back into the map.
    slots_[items_.back()] = found->second;
    items_[found->second] = items_.back();
    items_.pop_back();
    slots_.erase(item);
    return true;
  }
  void AddRange(std::span<const int> items) {
    for (const int item : items) Add(item);
  }
  void RemoveAll(std::span<const int> items) {
    for (const int item : items) Remove(item);
  }
  int Count() const { return static_cast<int>(items_.size()); }
  int GetRandomElement(IRandomNumberGenerator& random) const {
    if (items_.empty()) throw InvalidOperation("The data structure is empty.");
    return items_[random.ValueFrom0To(Count())];
  }
  int GetRandomElement() { return GetRandomElement(random_); }
  void RemoveRandomElement() { Remove(GetRandomElement()); }

 private:
  std::vector<int> items_;
  std::unordered_map<int, std::size_t> slots_;  // index of each item in items_
  SystemRandomRandomNumberGenerator random_;
};

}  // namespace Vantor::ExplorationScoutMode
