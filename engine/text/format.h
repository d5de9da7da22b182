#pragma once
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>

namespace engine {

// An argument of Format with its type erased. It refers to the value, so it must not outlive the call.
class FormatArgument {
 public:
  template <class T>
  FormatArgument(const T& value)
      : value_(&value), append_([](std::string& text, const void* value, std::string_view pattern) {
          AppendValue(text, *static_cast<const T*>(value), pattern);
        }) {}
  void AppendTo(std::string& text, std::string_view pattern) const { append_(text, value_, pattern); }

 private:
  template <class T>
  static void AppendValue(std::string& text, const T& value, std::string_view pattern);

  const void* value_;
  void (*append_)(std::string& text, const void* value, std::string_view pattern);
};

// Fills "{0}", "{1:0.##}" … with the values; "{{" and "}}" stand for single brackets. Numbers always have a point and
// no locale. Without a pattern, a float has at most 7 significant digits and a double 15. Patterns: "0.00", "0.##",
// "00.#", "#,##0", "0%"; F2 (decimals), N0 (thousands), P (percent), D3 (digits), X8 (hexadecimal). A class prints
// through its ToString(), with the pattern when that takes one; vectors take it for each component. Never throws: a
// placeholder that cannot be filled stays as it is written.
template <class... T>
std::string Format(std::string_view text, const T&... values);

// ---- bodies ----

std::string FormatAll(std::string_view text, const FormatArgument* values, std::size_t count);
void AppendNumber(std::string& text, float value, std::string_view pattern);
void AppendNumber(std::string& text, double value, std::string_view pattern);
void AppendNumber(std::string& text, std::int64_t value, std::string_view pattern);
void AppendNumber(std::string& text, std::uint64_t value, std::string_view pattern);

template <class... T>
std::string Format(std::string_view text, const T&... values) {
  if constexpr (sizeof...(T) == 0) {
    return FormatAll(text, nullptr, 0);
  } else {
    const FormatArgument all[] = {FormatArgument(values)...};
    return FormatAll(text, all, sizeof...(T));
  }
}

template <class T>
void FormatArgument::AppendValue(std::string& text, const T& value, std::string_view pattern) {
  if constexpr (std::same_as<T, bool>) {
    text += value ? "True" : "False";
  } else if constexpr (std::same_as<T, char>) {
    text += value;
  } else if constexpr (std::same_as<T, const char*> || std::same_as<T, char*>) {
    if (value) text += value;
  } else if constexpr (std::floating_point<T>) {
    AppendNumber(text, value, pattern);
  } else if constexpr (std::signed_integral<T>) {
    AppendNumber(text, static_cast<std::int64_t>(value), pattern);
  } else if constexpr (std::unsigned_integral<T>) {
    AppendNumber(text, static_cast<std::uint64_t>(value), pattern);
  } else if constexpr (std::convertible_to<const T&, std::string_view>) {
    text += std::string_view(value);
  } else if constexpr (requires { value.ToString(pattern); }) {
    text += value.ToString(pattern);
  } else if constexpr (requires { value.ToString(); }) {
    text += value.ToString();
  } else if constexpr (requires { value.x + value.y; }) {
    text += '(';
    AppendValue(text, value.x, pattern);
    text += ", ";
    AppendValue(text, value.y, pattern);
    if constexpr (requires { value.z; }) AppendValue(text += ", ", value.z, pattern);
    if constexpr (requires { value.w; }) AppendValue(text += ", ", value.w, pattern);
    text += ')';
  } else if constexpr (std::is_enum_v<T>) {  // written as the name in its table, else as a number
    if constexpr (requires { NamesOf(value); }) {
      for (const auto& [name, known] : NamesOf(value)) {
        if (known == value) return void(text += name);
      }
    }
    AppendNumber(text, static_cast<std::int64_t>(value), pattern);
  } else {
    static_assert(std::is_void_v<T>, "Give this class a ToString()");
  }
}

}  // namespace engine
