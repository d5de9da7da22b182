#include "engine/text/format.h"

#include <algorithm>
#include <charconv>
#include <optional>

#include "engine/text/digits.h"

namespace engine {

namespace {

// With at least `least` digits before the point and exactly `decimals` behind it.
void AppendFixed(std::string& text, Digits digits, int least, int decimals, bool thousands) {
  digits.Round(decimals);
  if (digits.Negative) text += '-';
  for (int place = std::max({digits.Point, least, 1}) - 1; place >= -decimals; --place) {
    if (place == -1) text += '.';
    text += digits.At(place);
    if (thousands && place > 0 && place % 3 == 0) text += ',';
  }
}

// "0" shows a digit always and "#" only where there is one; "," among them groups thousands, "%" shows hundredths. All
// else stands for itself.
void AppendCustom(std::string& text, Digits digits, std::string_view pattern) {
  constexpr std::string_view Places = "0#";
  const std::size_t last = pattern.find_last_of("0#.") + 1;  // "%" alone is "0%"
  const std::size_t first = last > 0 ? pattern.find_first_of("0#.") : 0;
  const std::string_view middle = pattern.substr(first, last - first);
  const std::string_view whole = middle.substr(0, middle.find('.')),
                         decimals = middle.substr(std::min(whole.size() + 1, middle.size()));
  const auto count = [&](std::string_view in) {
    return static_cast<int>(std::count_if(in.begin(), in.end(), [&](char c) { return Places.find(c) != Places.npos; }));
  };

  if (pattern.find('%') != pattern.npos && !digits.Text.empty()) digits.Point += 2;
  digits.Round(count(decimals));
  if (digits.Negative) text += '-';
  text += pattern.substr(0, first);

  const bool thousands = whole.find(',') != whole.npos;
  const int least = middle.empty() ? 1 : count(whole.substr(std::min(whole.find('0'), whole.size())));
  for (int place = std::max(digits.Point, least) - 1; place >= 0; --place) {
    text += digits.At(place);
    if (thousands && place > 0 && place % 3 == 0) text += ',';
  }
  const int needed = count(decimals.substr(0, decimals.find_last_of('0') + 1));
  const int shown = std::max(needed, static_cast<int>(digits.Text.size()) - digits.Point);
  for (int place = -1; place >= -shown; --place) {
    if (place == -1) text += '.';
    text += digits.At(place);
  }
  text += pattern.substr(last);
}

// A letter with an optional count, such as "F2". Nothing for any other pattern.
struct Standard {
  char Letter;
  std::optional<int> Count;
};
std::optional<Standard> ReadStandard(std::string_view pattern) {
  const char letter = pattern[0] >= 'a' ? static_cast<char>(pattern[0] - 32) : pattern[0];
  if (letter < 'A' || letter > 'Z') return {};
  if (pattern.size() == 1) return Standard{letter, {}};
  int count = 0;
  const auto [end, error] = std::from_chars(pattern.data() + 1, pattern.data() + pattern.size(), count);
  if (error != std::errc() || end != pattern.data() + pattern.size() || count < 0 || count > 99) return {};
  return Standard{letter, count};
}

// Returns false for "", "G" and letters without a meaning here: the caller then uses the general form.
bool AppendByPattern(std::string& text, const Digits& digits, std::string_view pattern) {
  if (pattern.empty()) return false;
  const auto standard = ReadStandard(pattern);
  if (!standard) return AppendCustom(text, digits, pattern), true;
  switch (standard->Letter) {
    case 'F': return AppendFixed(text, digits, 1, standard->Count.value_or(2), false), true;
    case 'N': return AppendFixed(text, digits, 1, standard->Count.value_or(2), true), true;
    case 'D': return AppendFixed(text, digits, standard->Count.value_or(1), 0, false), true;
    case 'P': {
      Digits hundredths = digits;
      if (!digits.Text.empty()) hundredths.Point += 2;
      AppendFixed(text, hundredths, 1, standard->Count.value_or(2), false);
      text += '%';
      return true;
    }
    default: return false;
  }
}

template <class Float>
void AppendFloat(std::string& text, Float value, int significant, std::string_view pattern) {
  if (const char* name = NameOfOddNumber(value)) return void(text += name);
  const Digits digits = Digits::Of(value, significant);
  if (!AppendByPattern(text, digits, pattern)) digits.AppendPlain(text, significant);
}

void AppendInteger(std::string& text, std::uint64_t size, bool negative, std::string_view pattern) {
  if (!pattern.empty() && (pattern[0] == 'X' || pattern[0] == 'x')) {
    char hex[16];
    std::string shown(hex, std::to_chars(hex, std::end(hex), negative ? 0 - size : size, 16).ptr);
    const auto standard = ReadStandard(pattern);
    const std::size_t least = standard ? standard->Count.value_or(1) : 1;
    if (shown.size() < least) shown.insert(0, least - shown.size(), '0');
    if (pattern[0] == 'X')
      std::transform(shown.begin(), shown.end(), shown.begin(), [](char c) { return c >= 'a' ? c - 32 : c; });
    text += shown;
    return;
  }
  const Digits digits = Digits::OfInteger(size, negative);
  if (!AppendByPattern(text, digits, pattern)) digits.AppendPlain(text, 20);
}

}  // namespace

void AppendNumber(std::string& text, float value, std::string_view pattern) { AppendFloat(text, value, 7, pattern); }
void AppendNumber(std::string& text, double value, std::string_view pattern) { AppendFloat(text, value, 15, pattern); }
void AppendNumber(std::string& text, std::int64_t value, std::string_view pattern) {
  AppendInteger(text, value < 0 ? 0 - static_cast<std::uint64_t>(value) : value, value < 0, pattern);
}
void AppendNumber(std::string& text, std::uint64_t value, std::string_view pattern) {
  AppendInteger(text, value, false, pattern);
}

std::string FormatAll(std::string_view text, const FormatArgument* values, std::size_t count) {
  std::string filled;
  filled.reserve(text.size() + 16 * count);
  while (!text.empty()) {
    const std::size_t bracket = std::min(text.find_first_of("{}"), text.size());
    filled += text.substr(0, bracket);
    text.remove_prefix(bracket);
    if (text.empty()) break;

    if (text.size() > 1 && text[1] == text[0]) {
      filled += text[0];
      text.remove_prefix(2);
      continue;
    }
    const std::size_t close = text.find('}');
    std::size_t index = count;
    if (text[0] == '{' && close != text.npos) {
      const char* const end = text.data() + close;
      const auto [behind, error] = std::from_chars(text.data() + 1, end, index);
      if (error == std::errc() && index < count && (behind == end || *behind == ':')) {
        values[index].AppendTo(filled, behind == end ? std::string_view() : std::string_view(behind + 1, end));
        text.remove_prefix(close + 1);
        continue;
      }
    }
    filled += text[0];  // no valid placeholder: kept as written
    text.remove_prefix(1);
  }
  return filled;
}

}  // namespace engine
