#pragma once
#include <algorithm>
#include <vector>

namespace Vantor::GearSystem {

// For lists that have an entry with a number `Level` for each level, beginning with 1. Present entries keep their
// values, and surplus ones at the end go.
template <class Entry>
void SetLevelCount(std::vector<Entry>& levels, int count) {
  const auto before = static_cast<int>(levels.size());
  levels.resize(static_cast<std::size_t>(count));
  for (int i = before; i < count; ++i) levels[static_cast<std::size_t>(i)].Level = i + 1;
}

// Puts the levels of a lower rarity before the present ones, and fills the list up with copies of `added`. A list that
// has enough levels stays as it is.
template <class Entry>
void InsertLevelsFirst(std::vector<Entry>& levels, const std::vector<Entry>& lower, int count, Entry added) {
  if (lower.empty() || count == 0) return SetLevelCount(levels, count);
  if (std::ssize(levels) >= count) return;
  levels.insert(levels.begin(), lower.begin(), lower.end());
  levels.resize(std::max(levels.size(), static_cast<std::size_t>(count)), added);
  for (std::size_t i = lower.size(); i < levels.size(); ++i) levels[i].Level = static_cast<int>(i) + 1;
}

}  // namespace Vantor::GearSystem
