#pragma once
#include <algorithm>
#include <deque>
#include <functional>
#include <utility>
#include <vector>

#include "game/track/themes/style.h"

namespace Ostrel::Nembra::RunnerMode {

// Remembers the styles that were last found for a list of tags. Themes have an index of their own.
class StyleLookupCache {
 public:
  using Tags = std::vector<Ref<Tag>>;
  using Comparer = std::function<bool(const Tags&, const Tags&)>;
  explicit StyleLookupCache(std::size_t capacity, Comparer comparer = std::equal_to<Tags>())
      : capacity_(capacity), comparer_(std::move(comparer)) {}

  void Cache(Tags tags, Ref<Style> style) {  // drops the oldest style if there is no room
    entries_.emplace_front(std::move(tags), style);
    if (entries_.size() > capacity_) entries_.pop_back();
  }
  const Ref<Style>* TryGet(const Tags& tags) const {  // the newest one; null if there is none
    const auto found = std::ranges::find_if(entries_, [&](const auto& entry) { return comparer_(entry.first, tags); });
    return found == entries_.end() ? nullptr : &found->second;
  }

 private:
  std::size_t capacity_;
  Comparer comparer_;
  std::deque<std::pair<Tags, Ref<Style>>> entries_;  // the newest first
};

}  // namespace Ostrel::Nembra::RunnerMode
