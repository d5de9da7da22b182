/*
 * Converts between UTF-8 and UTF-16, one character at a time. TakeCharacter decodes and checks
 * UTF-8 for ToUtf16, while ToUtf8 joins surrogate pairs itself and writes through AppendUtf8.
 * Invalid input yields a replacement character and the conversion goes on.
 */
#include "engine/text/unicode.h"

namespace engine {

namespace {

constexpr char32_t Broken = 0xFFFD;

constexpr bool IsHighSurrogate(char32_t c) { return c >= 0xD800 && c < 0xDC00; }
constexpr bool IsLowSurrogate(char32_t c) { return c >= 0xDC00 && c < 0xE000; }

}  // namespace

char32_t TakeCharacter(std::string_view& text) {
  const auto byte = [&](std::size_t i) { return static_cast<unsigned char>(text[i]); };
  const unsigned char first = byte(0);
  // Size 0 marks bytes that cannot begin a character: 0x80 to 0xBF continue one, 0xC0 and 0xC1
  // begin only overlong forms, and 0xF5 and above would pass 0x10FFFF.
  const std::size_t size = first < 0x80   ? 1
                           : first < 0xC2 ? 0
                           : first < 0xE0 ? 2
                           : first < 0xF0 ? 3
                           : first < 0xF5 ? 4
                                          : 0;
  // Strips the length bits: 0xC3 leaves 3, and with 0xA9 after it the loop makes 0xE9.
  char32_t character = size == 1 ? first : first & (0x7F >> size);
  // A character cut off by the end of the text fails here, before the loop could read past it.
  bool sound = size > 0 && size <= text.size();
  for (std::size_t i = 1; sound && i < size; ++i) {
    sound = (byte(i) & 0xC0) == 0x80;
    character = character << 6 | (byte(i) & 0x3F);
  }
  // The smallest value for each length; a smaller one is an overlong form and is refused.
  constexpr char32_t Smallest[] = {0, 0, 0x80, 0x800, 0x10000};
  if (!sound || character < Smallest[size] || character > 0x10FFFF || IsHighSurrogate(character) ||
      IsLowSurrogate(character)) {
    // Drops one byte only, so a sound character right after a broken start is still read.
    text.remove_prefix(1);
    return Broken;
  }
  text.remove_prefix(size);
  return character;
}

void AppendUtf8(std::string& text, char32_t c) {
  const auto rest = [&](int shift) { text += static_cast<char>(0x80 | (c >> shift & 0x3F)); };
  if (c < 0x80) {
    text += static_cast<char>(c);
  } else if (c < 0x800) {
    text += static_cast<char>(0xC0 | c >> 6);
    rest(0);
  } else if (c < 0x10000) {
    text += static_cast<char>(0xE0 | c >> 12);
    rest(6), rest(0);
  } else {
    text += static_cast<char>(0xF0 | c >> 18);
    rest(12), rest(6), rest(0);
  }
}

std::u16string ToUtf16(std::string_view text) {
  std::u16string units;
  units.reserve(text.size());
  while (!text.empty()) {
    const char32_t c = TakeCharacter(text);
    if (c < 0x10000) {
      units += static_cast<char16_t>(c);
    } else {
      // 0xD7C0 is 0xD800 less 0x10000 >> 10, which saves a subtraction: 0x1F600 gives 0xD83D and
      // 0xDE00.
      units += static_cast<char16_t>(0xD7C0 + (c >> 10));
      units += static_cast<char16_t>(0xDC00 + (c & 0x3FF));
    }
  }
  return units;
}

std::string ToUtf8(std::u16string_view units) {
  std::string text;
  text.reserve(units.size());
  for (std::size_t i = 0; i < units.size(); ++i) {
    char32_t c = units[i];
    if (IsHighSurrogate(c) && i + 1 < units.size() && IsLowSurrogate(units[i + 1])) {
      c = 0x10000 + ((c - 0xD800) << 10) + (units[++i] - 0xDC00);
    } else if (IsHighSurrogate(c) || IsLowSurrogate(c)) {
      c = Broken;
    }
    AppendUtf8(text, c);
  }
  return text;
}

}  // namespace engine
