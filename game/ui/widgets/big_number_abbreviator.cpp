#include "game/ui/widgets/big_number_abbreviator.h"

#include <langinfo.h>

#include <clocale>

#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Vantor::UI {

// That of the player's region. The process itself keeps the point, because data and reports are written with it.
static std::string DecimalSeparator() {
  const locale_t region = newlocale(LC_NUMERIC_MASK, "", nullptr);
  if (!region) return ".";  // the region is not installed
  std::string separator = nl_langinfo_l(RADIXCHAR, region);
  freelocale(region);
  return separator;
}

std::string BigNumberAbbreviator::AbbreviateBigNumber(std::int32_t number) const {
  static constexpr std::pair<std::int32_t, char> Units[] = {{1'000'000'000, 'B'}, {1'000'000, 'M'}, {1'000, 'K'}};
  if (number >= MinAbbreviatedNumber) {
    for (const auto& [unit, letter] : Units) {
      if (number < unit) continue;
      static const std::string separator = DecimalSeparator();
      return Replace(Format("{0:0.##}{1}", static_cast<float>(number) / static_cast<float>(unit), letter), ".",
                     separator);
    }
  }
  return Format("{0}", number);
}

}  // namespace Vantor::UI
