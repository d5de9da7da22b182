/*
 * Picks the English ending of an ordinal number; the sign is dropped first, so -2 gives "nd" like
 * 2, and 0 gives "th".
 */
#pragma once
#include <cstdlib>
#include <string>

#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

struct StringHelper {
  static std::string GetOrdinalSuffix(int value) {  // "st" for 1, 21 and 111
    const long n = std::labs(value), last = n % 10;
    if (n >= 11 && n <= 13) return "th";
    return last == 1 ? "st" : last == 2 ? "nd" : last == 3 ? "rd" : "th";
  }
};

}  // namespace Ostrel::Nembra::Utilities
