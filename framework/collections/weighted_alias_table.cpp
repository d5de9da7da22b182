/*
 * Turns whole-number weights into a table from which a weighted index can be drawn in constant
 * time. The constructor does all the work, and NextValue only reads the result. Unequal weights
 * fill the columns, while equal ones leave them empty, which NextValue takes as the sign for a
 * plain uniform draw.
 */
#include "framework/collections/weighted_alias_table.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::Utilities {

// Vose's alias method: each column is filled up to the same height from at most one other column.
WeightedAliasTable::WeightedAliasTable(std::span<const int> weights) : count_(static_cast<int>(weights.size())) {
  for (const int weight : weights) {
    if (weight < 0) throw InvalidArgument(Format("Probability must be equal to 0 or higher, was '{0}'", weight));
    sum_ += weight;
  }
  if (std::ranges::adjacent_find(weights, std::not_equal_to()) == weights.end()) return;

  columns_.resize(count_);
  std::vector<std::int64_t> scaled(weights.begin(), weights.end());
  std::vector<int> small, large;
  // For weights {1, 3} the sum is 4 and the scaled values are {2, 6}. Column 0 keeps draws 0 and 1
  // and passes 2 and 3 to column 1, so index 0 has a chance of 2 in 8.
  const auto sort = [&](int column) { (scaled[column] < sum_ ? small : large).push_back(column); };
  for (int i = 0; i < count_; ++i) {
    scaled[i] *= count_;
    sort(i);
  }
  while (!small.empty() && !large.empty()) {
    const int less = small.back(), more = large.back();
    small.pop_back();
    large.pop_back();
    columns_[less] = {scaled[less], more};
    scaled[more] += scaled[less] - sum_;
    sort(more);
  }
  // Whole numbers leave no rounding error, so the columns left over are exactly full and need no
  // alias.
  for (const auto& rest : {large, small}) {
    for (const int column : rest) columns_[column].Threshold = sum_;
  }
}

int WeightedAliasTable::NextValue(IRandomNumberGenerator& random) const {
  const int column = random.ValueFrom0To(count_);
  if (columns_.empty()) return column;
  const int coin = random.ValueFrom0To(static_cast<int>(sum_));
  return coin < columns_[column].Threshold ? column : columns_[column].Alias;
}

}  // namespace Ostrel::Nembra::Utilities
