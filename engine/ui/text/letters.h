#pragma once
#include <cstddef>
#include <string_view>

namespace engine {

// Reads the letter that begins at `at` in UTF-8 text and moves on to the next one. Broken bytes read as U+FFFD.
inline char32_t NextLetter(std::string_view text, std::size_t& at) {
  const auto byte = [&](std::size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
  const unsigned first = byte(at);
  const int more = first < 0x80 ? 0 : first >= 0xF0 && first < 0xF5 ? 3 : first >= 0xE0 ? 2 : first >= 0xC2 ? 1 : -1;
  if (more < 0 || first >= 0xF5) return ++at, 0xFFFD;
  char32_t letter = more == 0 ? first : first & (0x3Fu >> more);
  for (int i = 1; i <= more; ++i) {
    if ((byte(at + i) & 0xC0) != 0x80) return at += i, 0xFFFD;
    letter = letter << 6 | (byte(at + i) & 0x3F);
  }
  at += more + 1;
  return letter;
}

}  // namespace engine
