#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/colour.h"

namespace engine {

// A piece of text with one look.
struct TextSpan {
  std::size_t Begin = 0, End = 0;  // bytes of the text without its tags
  float Scale = 1;  // multiplies the size
  bool Bold = false;
  std::optional<engine::Colour> Colour;
  float Cell = 0;  // width of every letter as a share of the size; 0: each has its own
  std::string Sprite;  // a picture in place of text: its address, or its index in the text style's list
};

struct MarkedText {
  std::string Text;
  std::vector<TextSpan> Spans;  // without gaps
};

// Reads <b>, <br>, <color=#ffbc00>, <size=70%>, <size=24>, <mspace=0.45em>, <sprite="icons/coin">, <sprite index=0> and
// the closing tags. Anything else in angle brackets is text.
MarkedText ParseMarkup(std::string_view text, float size);

}  // namespace engine
