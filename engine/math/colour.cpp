/*
 * Turns colours into text and packed bytes and back, and blends them. Text and Bytes both round
 * through Byte, so they agree on each channel.
 */
#include "engine/math/colour.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/math/vector.h"

namespace engine {

static std::uint32_t Byte(float value) {
  return static_cast<std::uint32_t>(std::lrint(std::clamp(value, 0.f, 1.f) * 255));  // halves to even
}

std::optional<Colour> Colour::Parse(std::string_view text) {
  if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return {};
  std::uint32_t value = 0;
  const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), value, 16);
  // from_chars stops at the first character that is no hex digit, so "#12G456" leaves end short of
  // the text and is refused.
  if (error != std::errc() || end != text.data() + text.size()) return {};
  // Six digits get full alpha: 0x102030 becomes 0x102030FF.
  return Hex(text.size() == 7 ? value << 8 | 255 : value);
}

std::string Colour::Text() const {
  static constexpr char Digits[] = "0123456789ABCDEF";
  std::string text = "#";
  for (const float channel : {R, G, B, A}) {
    text += Digits[Byte(channel) >> 4];
    text += Digits[Byte(channel) & 15];
  }
  return text;
}

std::uint32_t Colour::Bytes() const { return Byte(R) | Byte(G) << 8 | Byte(B) << 16 | Byte(A) << 24; }

Colour Lerp(Colour a, Colour b, float t) {
  return {Lerp(a.R, b.R, t), Lerp(a.G, b.G, t), Lerp(a.B, b.B, t), Lerp(a.A, b.A, t)};
}

}  // namespace engine
