/*
 * Checks the patterns of the settings: an empty list is reported, and so is each pattern that is
 * empty or has other letters, such as "YYG".
 */
#include "game/coins/coin_density.h"

namespace Vantor {

void CoinDensitySettings::CheckContent(const Reader& reader) const {
  if (CoinDensityPatterns_.empty()) reader.Inside("CoinDensityPatterns").Complain("there are none");
  for (const std::string& pattern : CoinDensityPatterns_) {
    if (pattern.empty() || pattern.find_first_not_of("YRB") != std::string::npos) {
      reader.Inside("CoinDensityPatterns").Complain("a pattern is made of Y, R and B: \"" + pattern + '"');
    }
  }
}

}  // namespace Vantor
