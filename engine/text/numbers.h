#pragma once
#include <charconv>
#include <cmath>
#include <concepts>
#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Reads the whole text as a number: ParseNumber<int>("12"). Empty when there is anything else, such as blanks, or when
// the number does not fit. The decimal separator is a point in every language.
template <class T>
requires(std::integral<T> || std::floating_point<T>) std::optional<T> ParseNumber(std::string_view text) {
  if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
  T value{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error != std::errc() || end != text.data() + text.size()) return {};
  return value;
}

// The shortest text that reads back to exactly this number.
std::string RoundTrip(float value);
std::string RoundTrip(double value);

// Cuts toward zero. Not-a-number, infinities and what does not fit give the smallest integer.
template <std::signed_integral T>
T ToInteger(double value) {
  constexpr double Limit = static_cast<double>(std::numeric_limits<T>::min());  // exact, unlike the greatest
  const double whole = std::trunc(value);
  return whole >= Limit && whole < -Limit ? static_cast<T>(whole) : std::numeric_limits<T>::min();
}
inline std::int32_t ToInt32(double value) { return ToInteger<std::int32_t>(value); }
inline std::int64_t ToInt64(double value) { return ToInteger<std::int64_t>(value); }

// 0.5 gives 0, 1.5 gives 2, 2.5 gives 2.
template <std::floating_point T>
T RoundHalfToEven(T value) {
  return std::nearbyint(value);
}
inline std::int32_t RoundToInt(double value) { return ToInt32(std::nearbyint(value)); }  // halves to even
inline std::int32_t FloorToInt(double value) { return ToInt32(std::floor(value)); }
inline std::int32_t CeilToInt(double value) { return ToInt32(std::ceil(value)); }

}  // namespace engine
