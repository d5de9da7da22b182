#include "game/ui/widgets/big_number_abbreviator.h"

#include "engine/text/format.h"

namespace Vantor::UI {

std::string BigNumberAbbreviator::AbbreviateBigNumber(std::int32_t number) const {
  static constexpr std::pair<std::int32_t, char> Units[] = {{1'000'000'000, 'B'}, {1'000'000, 'M'}, {1'000, 'K'}};
  if (number >= MinAbbreviatedNumber) {
    for (const auto& [unit, letter] : Units) {
      if (number >= unit) return Format("{0:0.##}{1}", static_cast<float>(number) / static_cast<float>(unit), letter);
    }
  }
  return Format("{0}", number);
}

}  // namespace Vantor::UI
