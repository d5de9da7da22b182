#include "engine/text/text_hash.h"

#include "engine/text/unicode.h"

namespace engine {

std::int32_t TextHash(std::string_view text) {
  std::uint32_t sums[2] = {5381, 5381};  // one sum over the code units at even places, one over those at odd places
  int place = 0;
  for (const char16_t unit : ToUtf16(text.substr(0, text.find('\0')))) {
    std::uint32_t& sum = sums[place++ % 2];
    sum = sum * 33 ^ unit;
  }
  return static_cast<std::int32_t>(sums[0] + sums[1] * 1566083941u);
}

}  // namespace engine
