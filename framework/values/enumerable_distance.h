#pragma once
#include <algorithm>
#include <numeric>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

#include "engine/text/text.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// How much texts and other sequences differ.
struct EnumerableDistance {
  template <class X, class Y>
  static int LevenshteinEditDistance(const X& x, const Y& y) {  // elements to change, add or delete
    std::vector<int> row(y.size() + 1);  // distances of the read part of `x` to each beginning of `y`
    std::iota(row.begin(), row.end(), 0);
    for (const auto& element : x) {
      int diagonal = row[0]++;
      for (std::size_t j = 0; j < y.size(); ++j) {
        const int replaced = diagonal + (element != y[j]);
        diagonal = row[j + 1];
        row[j + 1] = std::min({replaced, row[j] + 1, diagonal + 1});
      }
    }
    return row.back();
  }

  // The options that contain the text in any letter case: those that begin with it, then the others, of each the
  // shortest first.
  static std::vector<std::string> RankedStrings(std::string_view testString, std::vector<std::string> options) {
    constexpr int BeginsElsewhere = 999;
    const std::string wanted = engine::ToLower(testString);
    std::vector<std::tuple<int, std::string, std::string>> ranked;
    for (std::string& option : options) {
      std::string lowerCase = engine::ToLower(option);
      const std::size_t at = lowerCase.find(wanted);
      if (at == std::string::npos) continue;
      const int distance = LevenshteinEditDistance(wanted, lowerCase) + (at > 0 ? BeginsElsewhere : 0);
      ranked.emplace_back(distance, std::move(lowerCase), std::move(option));
    }
    std::ranges::sort(ranked);
    options.clear();
    for (auto& [distance, lowerCase, option] : ranked) options.push_back(std::move(option));
    return options;
  }
};

}  // namespace Ostrel::Nembra::Utilities
