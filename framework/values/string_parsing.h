#pragma once
#include <string_view>

namespace Ostrel::Nembra::GameCore {

struct StringParsing {
  // The number in "1.5 sec" or "-2e3 ms"; 0 when there is none. Commas are ignored.
  static float ExtractNumber(std::string_view mixedNumberString);
};

}  // namespace Ostrel::Nembra::GameCore
