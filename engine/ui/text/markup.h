#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/colour.h"

namespace engine {

// A stretch of text that looks the same all along.
struct TextSpan {
  std::size_t Begin = 0, End = 0;  // bytes of the text without its tags
  float Scale = 1;  // of the size
  bool Bold = false;
  std::optional<engine::Colour> Colour;
  float Cell = 0;  // width of every letter as a share of the size; 0: as drawn
  std::string Sprite;  // a picture stands here: its address, or its number among those of the text style
};

struct MarkedText {
  std::string Text;
  std::vector<TextSpan> Spans;  // without gaps
};

// Understands <b>, <br>, <color=#ffbc00>, <size=70%>, <size=24>, <mspace=0.45em>, <sprite="icons/coin">, <sprite
// index=0> and the tags that end them. Whatever else stands in angle brackets is text.
MarkedText ParseMarkup(std::string_view text, float size);

}  // namespace engine
