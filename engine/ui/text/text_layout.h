#pragma once
#include <optional>
#include <string_view>
#include <vector>

#include "engine/math/colour.h"
#include "engine/math/vector.h"
#include "engine/ui/text/font.h"

namespace engine {

class Sprite;
class TextStyle;

struct TextOptions {
  float Width = 1e9f;  // canvas units: longer lines break between words
  float Scale = 1;  // multiplies the style's size and line height
  bool Markup = true;  // false for text that players have typed
  bool Ellipsis = false;  // true: the text is one line, which ends with "…" where it would be too wide
};

// Text broken into lines, ready to be drawn. Lengths are canvas units; y is 0 at the top of the text and negative
// below.
struct TextLayout {
  struct Glyph {
    const Font* Face;
    std::uint32_t Index;
    std::uint32_t Cluster;  // the first byte of the text that it shows, not counting tags
    float Size;
    Vec2 Pen;  // place of the glyph on the baseline, measured from the start of the line
    float Advance;
    std::optional<engine::Colour> Colour;
    const engine::Sprite* Sprite;  // drawn instead of a letter
  };
  struct Line {
    std::size_t First, End;  // glyphs
    float Width;
  };
  std::vector<Glyph> Glyphs;
  std::vector<Line> Lines;
  Vec2 Size{0};
};

TextLayout LayOutText(std::string_view text, const TextStyle& style, const TextOptions& options);

}  // namespace engine
