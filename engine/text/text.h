#pragma once
#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Letter by letter and the same in every language: no locale, no special cases such as "ß" and "SS".
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);
bool StartsWithIgnoringCase(std::string_view text, std::string_view start);
bool EndsWithIgnoringCase(std::string_view text, std::string_view end);

// For maps whose keys ignore case: std::unordered_map<std::string, T, HashIgnoringCase, SameIgnoringCase>. Looking up
// allocates nothing.
struct HashIgnoringCase {
  using is_transparent = void;
  std::size_t operator()(std::string_view text) const;
};
struct SameIgnoringCase {
  using is_transparent = void;
  bool operator()(std::string_view a, std::string_view b) const { return EqualsIgnoringCase(a, b); }
};

// The text without blanks, tabs and line ends at both ends.
std::string_view Trim(std::string_view text);
std::string_view TrimStart(std::string_view text);
std::string_view TrimEnd(std::string_view text);

bool Contains(std::string_view text, std::string_view part);
std::string Replace(std::string_view text, std::string_view from, std::string_view to);  // replaces every occurrence

// "a,,b" has three parts, and the empty text one.
std::vector<std::string> Split(std::string_view text, std::string_view separator);

template <class Texts>
std::string Join(const Texts& texts, std::string_view separator) {
  std::string all;
  bool first = true;
  for (const auto& text : texts) {
    if (!first) all += separator;
    all += text;
    first = false;
  }
  return all;
}

}  // namespace engine
