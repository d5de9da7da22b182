/*
 * Changes, compares, trims, splits and hashes UTF-8 text without a locale. Whatever ignores case
 * takes one character at a time off a view and maps it with Lower, so texts that compare equal
 * also hash alike. Trimming gives views into the caller's text, while splitting and replacing
 * copy.
 */
#include "engine/text/text.h"

#include "engine/text/unicode.h"

namespace engine {

namespace {

// Capitals of the alphabets that players write, each with the way to its small letter.
struct Capitals {
  char32_t First, Last;
  // With a Step of 2, capitals and small letters alternate: 0x100 is a capital, 0x101 its small
  // letter, 0x102 the next capital.
  int Step, ToSmall;
};
constexpr Capitals AllCapitals[] = {
    {0xC0, 0xD6, 1, 32},    {0xD8, 0xDE, 1, 32},    {0x100, 0x12E, 2, 1},    {0x132, 0x136, 2, 1},
    {0x139, 0x147, 2, 1},   {0x14A, 0x176, 2, 1},   {0x178, 0x178, 1, -121}, {0x179, 0x17D, 2, 1},
    {0x1A0, 0x1A4, 2, 1},   {0x1AF, 0x1AF, 1, 1},   {0x1CD, 0x1DB, 2, 1},    {0x1DE, 0x1EE, 2, 1},
    {0x1F8, 0x21E, 2, 1},   {0x222, 0x232, 2, 1},   {0x386, 0x386, 1, 38},   {0x388, 0x38A, 1, 37},
    {0x38C, 0x38C, 1, 64},  {0x38E, 0x38F, 1, 63},  {0x391, 0x3A1, 1, 32},   {0x3A3, 0x3AB, 1, 32},
    {0x400, 0x40F, 1, 80},  {0x410, 0x42F, 1, 32},  {0x460, 0x480, 2, 1},    {0x48A, 0x4BE, 2, 1},
    {0x4C0, 0x4C0, 1, 15},  {0x4C1, 0x4CD, 2, 1},   {0x4D0, 0x52E, 2, 1},    {0x531, 0x556, 1, 48},
    {0x1E00, 0x1E94, 2, 1}, {0x1EA0, 0x1EFE, 2, 1},
};

char32_t Lower(char32_t c) {
  if (c < 0x80) return c >= 'A' && c <= 'Z' ? c + 32 : c;
  for (const auto& [first, last, step, toSmall] : AllCapitals) {
    if (c >= first && c <= last && (c - first) % step == 0) return c + toSmall;
  }
  return c;
}
char32_t Upper(char32_t c) {
  if (c < 0x80) return c >= 'a' && c <= 'z' ? c - 32 : c;
  for (const auto& [first, last, step, toSmall] : AllCapitals) {
    // Goes the way back and accepts only a real capital: 0xE9 less 32 is 0xC9, in the first row,
    // but 0xF7 less 32 is 0xD7, between two rows, so 0xF7 stays.
    const char32_t capital = c - toSmall;
    if (capital >= first && capital <= last && (capital - first) % step == 0) return capital;
  }
  return c;
}

std::string Each(std::string_view text, char32_t (*change)(char32_t)) {
  std::string changed;
  changed.reserve(text.size());
  while (!text.empty()) AppendUtf8(changed, change(TakeCharacter(text)));
  return changed;
}

// Takes `start` off the text when the text begins with it.
bool TakeStartIgnoringCase(std::string_view& text, std::string_view start) {
  // Shortens both views as it compares, even when it then fails, so callers hand in views of their
  // own.
  while (!start.empty()) {
    if (text.empty() || Lower(TakeCharacter(text)) != Lower(TakeCharacter(start))) return false;
  }
  return true;
}

constexpr std::string_view Blanks = " \t\r\n\v\f";

}  // namespace

std::string ToLower(std::string_view text) { return Each(text, Lower); }
std::string ToUpper(std::string_view text) { return Each(text, Upper); }

// Something left in `a` means that it is longer than `b`.
bool EqualsIgnoringCase(std::string_view a, std::string_view b) { return TakeStartIgnoringCase(a, b) && a.empty(); }
bool StartsWithIgnoringCase(std::string_view text, std::string_view start) {
  return TakeStartIgnoringCase(text, start);
}
bool EndsWithIgnoringCase(std::string_view text, std::string_view end) {
  // Compares the tail from each character on, so the time grows with both lengths. An empty `end`
  // matches after the loop.
  for (; text.size() > 0; TakeCharacter(text)) {
    if (EqualsIgnoringCase(text, end)) return true;
  }
  return end.empty();
}

std::size_t HashIgnoringCase::operator()(std::string_view text) const {
  std::size_t hash = 5381;
  while (!text.empty()) hash = hash * 33 ^ Lower(TakeCharacter(text));
  return hash;
}

std::string_view TrimStart(std::string_view text) {
  // In a text of blanks only, the search gives npos; the minimum turns that into the size, which
  // substr accepts.
  return text.substr(std::min(text.find_first_not_of(Blanks), text.size()));
}
// For blanks only, npos + 1 wraps to 0 and the result is empty.
std::string_view TrimEnd(std::string_view text) { return text.substr(0, text.find_last_not_of(Blanks) + 1); }
std::string_view Trim(std::string_view text) { return TrimStart(TrimEnd(text)); }

bool Contains(std::string_view text, std::string_view part) { return text.find(part) != text.npos; }

std::string Replace(std::string_view text, std::string_view from, std::string_view to) {
  return from.empty() ? std::string(text) : Join(Split(text, from), to);
}

std::vector<std::string> Split(std::string_view text, std::string_view separator) {
  std::vector<std::string> parts;
  // An empty separator would be found at 0 without end, so the text then stays one part.
  for (std::size_t end; !separator.empty() && (end = text.find(separator)) != text.npos;) {
    parts.emplace_back(text.substr(0, end));
    text.remove_prefix(end + separator.size());
  }
  parts.emplace_back(text);
  return parts;
}

}  // namespace engine
