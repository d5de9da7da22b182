#include "engine/text/digits.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace engine {

template <class Float>
Digits Digits::Of(Float value, int significant) {
  char text[64];
  return Read(text, std::to_chars(text, std::end(text), value, std::chars_format::scientific, significant - 1).ptr);
}
template <class Float>
Digits Digits::Exact(Float value) {
  char text[64];
  return Read(text, std::to_chars(text, std::end(text), value, std::chars_format::scientific).ptr);
}
template Digits Digits::Of(float, int);
template Digits Digits::Of(double, int);
template Digits Digits::Exact(float);
template Digits Digits::Exact(double);

Digits Digits::OfInteger(std::uint64_t value, bool negative) {
  Digits digits{.Text = std::to_string(value), .Negative = negative};
  digits.Point = static_cast<int>(digits.Text.size());
  digits.Strip();
  return digits;
}

Digits Digits::Read(const char* text, const char* end) {  // "-1.25e-05"
  Digits digits{.Negative = *text == '-'};
  const char* exponent = std::find(text, end, 'e');
  std::copy_if(text, exponent, std::back_inserter(digits.Text), [](char c) { return c >= '0' && c <= '9'; });
  std::from_chars(exponent + (exponent[1] == '+' ? 2 : 1), end, digits.Point);
  ++digits.Point;
  digits.Strip();
  return digits;
}

void Digits::Strip() {
  const std::size_t first = std::min(Text.find_first_not_of('0'), Text.size());
  Text.erase(0, first);
  Point -= static_cast<int>(first);
  Text.erase(Text.find_last_not_of('0') + 1);
  if (!Text.empty()) return;
  Point = 0;
  Negative = false;
}

void Digits::Round(int decimals) {
  const int kept = Point + decimals;
  if (kept >= static_cast<int>(Text.size())) return;
  const bool up = kept >= 0 && Text[kept] >= '5';
  Text.resize(std::max(kept, 0));
  if (up) {
    int i = kept - 1;
    while (i >= 0 && Text[i] == '9') Text[i--] = '0';
    if (i >= 0) {
      ++Text[i];
    } else {
      Text.insert(Text.begin(), '1');
      ++Point;
    }
  }
  Strip();
}

char Digits::At(int place) const {
  const int i = Point - 1 - place;
  return i >= 0 && i < static_cast<int>(Text.size()) ? Text[i] : '0';
}

void Digits::AppendPlain(std::string& text, int limit) const {
  if (Negative) text += '-';
  const int size = static_cast<int>(Text.size());
  if (size > 0 && (Point > limit || Point < -3)) {
    text += Text[0];
    if (size > 1) text.append(".").append(Text, 1);
    const int exponent = Point - 1;
    text += exponent < 0 ? "E-" : "E+";
    if (std::abs(exponent) < 10) text += '0';
    text += std::to_string(std::abs(exponent));
    return;
  }
  for (int place = std::max(Point - 1, 0); place >= std::min(Point - size, 0); --place) {
    if (place == -1) text += '.';
    text += At(place);
  }
}

const char* NameOfOddNumber(double value) {
  if (std::isnan(value)) return "NaN";
  if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
  return nullptr;
}

}  // namespace engine
