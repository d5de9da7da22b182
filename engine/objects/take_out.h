#pragma once
#include <utility>
#include <vector>

namespace engine {

// Takes the elements that `goes` picks out of a list, such as one of listeners, and returns them. They are destroyed
// with the result, when the list is consistent again: their destructors may change it.
//   const auto gone = TakeOut(listeners_, [](const auto& l) { return l->Removed; });
template <class T, class Goes>
[[nodiscard]] std::vector<T> TakeOut(std::vector<T>& list, Goes goes) {
  std::vector<T> gone;
  auto kept = list.begin();
  for (auto each = list.begin(); each != list.end(); ++each) {
    if (goes(std::as_const(*each))) {
      gone.push_back(std::move(*each));
    } else {
      if (kept != each) *kept = std::move(*each);
      ++kept;
    }
  }
  list.erase(kept, list.end());
  return gone;
}

}  // namespace engine
