#pragma once
#include <utility>
#include <vector>

#include "engine/errors/errors.h"
#include "engine/text/format.h"
#include "framework/random/system_random.h"

// Random choices from lists. The number of draws must not change: a run that is repeated from its seed depends on it.
namespace Ostrel::Nembra::Utilities::RandomUtilities {

// For choices that need not be repeatable. This is another generator than GlobalSharedInstance.
inline constinit SystemRandomRandomNumberGenerator* sharedRandomNumberGenerator = nullptr;

// Takes one draw. Throws InvalidArgument for an empty list.
template <class List>
decltype(auto) GetRandomItem(List&& list, IRandomNumberGenerator& random = *sharedRandomNumberGenerator) {
  return list[random.ValueFrom0To(static_cast<int>(list.size()))];
}

// Takes `count` draws.
template <class List>
auto GetRandomItemsAllowingDuplicates(const List& list, int count,
                                      IRandomNumberGenerator& random = *sharedRandomNumberGenerator) {
  if (count < 0) throw OutOfRange("The number of items must not be negative", "count");
  std::vector<typename List::value_type> items;
  items.reserve(count);
  while (count-- > 0) items.push_back(GetRandomItem(list, random));
  return items;
}

// Shuffles in place, with one draw less than there are elements.
template <class List>
void Shuffle(List& list, IRandomNumberGenerator& random = *sharedRandomNumberGenerator) {
  const int count = static_cast<int>(list.size());
  for (int i = 0; i < count - 1; ++i) {
    using std::swap;
    swap(list[i], list[random.ValueInRange(i, count)]);
  }
}

// Elements from different places of the list. Shuffles a copy of the whole list.
template <class List>
auto GetUniqueRandomItems(const List& list, int count, IRandomNumberGenerator& random = *sharedRandomNumberGenerator) {
  if (count < 0) throw OutOfRange("The number of items must not be negative", "count");
  if (static_cast<int>(list.size()) < count) {
    throw InvalidArgument(Format("Cannot select {0} unique items from a list of {1} items ", count, list.size()));
  }
  std::vector<typename List::value_type> items(list.begin(), list.end());
  Shuffle(items, random);
  items.resize(count);
  return items;
}

}  // namespace Ostrel::Nembra::Utilities::RandomUtilities
