#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

struct Colour {
  float R = 1, G = 1, B = 1, A = 1;

  // 0xRRGGBBAA, as colours are written in data.
  static constexpr Colour Hex(std::uint32_t rgba) {
    return {(rgba >> 24) / 255.f, (rgba >> 16 & 255) / 255.f, (rgba >> 8 & 255) / 255.f, (rgba & 255) / 255.f};
  }
  static std::optional<Colour> Parse(std::string_view text);  // "#RRGGBB" or "#RRGGBBAA"
  std::string Text() const;  // "#RRGGBBAA"
  std::uint32_t Bytes() const;  // R in the lowest byte: the order in memory that pictures and vertices use

  constexpr Colour WithAlpha(float a) const { return {R, G, B, a}; }
  friend constexpr bool operator==(const Colour&, const Colour&) = default;
  friend constexpr Colour operator*(Colour a, Colour b) { return {a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A}; }
};

Colour Lerp(Colour a, Colour b, float t);

}  // namespace engine
