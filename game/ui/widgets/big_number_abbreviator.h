#pragma once
#include <cstdint>
#include <string>

#include "game/names.h"

namespace Vantor::UI {

// Shortens large numbers: 12.5K, 3.4M, 1.2B.
class BigNumberAbbreviator {
 public:
  explicit BigNumberAbbreviator(std::int32_t minAbbreviatedNumber) : MinAbbreviatedNumber(minAbbreviatedNumber) {}
  std::string AbbreviateBigNumber(std::int32_t number) const;

  std::int32_t MinAbbreviatedNumber;  // smaller numbers are written in full
};

}  // namespace Vantor::UI
