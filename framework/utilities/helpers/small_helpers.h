/*
 * Small helpers without state for colours, ordinal numbers and paths.
 */
#pragma once
#include <cstdlib>
#include <string>

#include "engine/math/colour.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

struct ColorHelpers {
  // Opacity is kept: a red of 0.2 becomes 0.8, an alpha of 0.2 stays.
  static Colour Invert(Colour colour) { return {1 - colour.R, 1 - colour.G, 1 - colour.B, colour.A}; }
};

struct StringHelper {
  static std::string GetOrdinalSuffix(int value) {  // "st" for 1, 21 and 111
    // The sign is dropped, so -2 gets "nd" like 2.
    const long n = std::labs(value), last = n % 10;
    if (n >= 11 && n <= 13) return "th";
    return last == 1 ? "st" : last == 2 ? "nd" : last == 3 ? "rd" : "th";
  }
};

struct AssetDatabaseUtilities {
  static std::string PathWithTrailingDirectorySeparator(std::string path) {
    // An empty path becomes "/".
    return path.ends_with('/') ? path : path + '/';
  }
};

}  // namespace Ostrel::Nembra::Utilities
