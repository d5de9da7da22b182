/*
 * Turns a string into glyphs placed on lines. The text is first split into spans, then Add shapes
 * them one after another into a single glyph list, and Break cuts that list into lines by index.
 * Until EndLine runs, a glyph's Pen holds just its own offset; EndLine adds the distance from the
 * start of the line, so it must not see a glyph twice. Clusters are byte offsets into the text
 * without tags, which the builder keeps to look letters up again.
 */
#include "engine/ui/text/text_layout.h"

#include <algorithm>

#include "engine/text/numbers.h"
#include "engine/text/unicode.h"
#include "engine/ui/sprite.h"
#include "engine/ui/text/markup.h"
#include "engine/ui/text/text_style.h"

namespace engine {

namespace {

constexpr float SpriteWidth = 1.15f;  // width of a picture in the text, as a share of the letters' size

bool IsIdeograph(char32_t letter) {
  return (letter >= 0x2E80 && letter < 0xA000) || (letter >= 0xAC00 && letter < 0xD7B0) || letter >= 0x20000;
}

// A name that reads as a number is an index into the style's list, and null comes back if it is
// past the end. Other names are asset addresses.
const Sprite* FindSprite(const TextStyle& style, const std::string& name) {
  const auto index = ParseNumber<std::size_t>(name);
  if (!index) return assets->Find<Sprite>(name);
  return *index < style.Sprites.size() ? style.Sprites[*index].Get() : nullptr;
}

class Builder {
 public:
  Builder(const TextStyle& style, const TextOptions& options) : style_(style), options_(options) {}

  TextLayout Run(std::string_view source) {
    MarkedText marked;
    if (options_.Markup) {
      marked = ParseMarkup(source, style_.Size);
    } else {
      marked.Text = source;
      marked.Spans.push_back({.End = source.size()});
    }
    text_ = marked.Text;
    for (const TextSpan& span : marked.Spans) Add(span);
    Break();
    return std::move(layout_);
  }

 private:
  void Add(const TextSpan& span) {
    const float size = style_.Size * options_.Scale * span.Scale;
    const Font* font = span.Bold && style_.BoldFace ? style_.BoldFace.Get() : style_.Face.Get();
    if (!span.Sprite.empty()) {
      // Pictures come before the test for a font, so they are laid out even without one, and Face
      // may then be null. A sprite that is not found leaves no glyph and no gap.
      if (const Sprite* sprite = FindSprite(style_, span.Sprite)) {
        layout_.Glyphs.push_back(
            {font, 0, static_cast<std::uint32_t>(span.Begin), size, Vec2(0), size * SpriteWidth, {}, sprite});
      }
      return;
    }
    if (!font) return;
    shaped_.clear();
    font->Shape(std::string_view(text_).substr(span.Begin, span.End - span.Begin), shaped_);
    layout_.Glyphs.reserve(layout_.Glyphs.size() + shaped_.size());
    for (const ShapedGlyph& glyph : shaped_) {
      const auto cluster = static_cast<std::uint32_t>(glyph.Cluster + span.Begin);
      // One byte is enough for this test, because the bytes of longer UTF-8 letters are all 0x80
      // or above.
      const bool digit = text_[cluster] >= '0' && text_[cluster] <= '9';
      const float cell = span.Cell > 0 ? span.Cell : digit ? style_.DigitCell : 0;
      // Centres the letter in its cell: a cell of 0.6 and an advance of 0.5 give an inset of 0.05,
      // which is 1.6 units at size 32. The cell then replaces the shaped advance, kerning
      // included.
      const float inset = cell > 0 ? (cell - glyph.Face->AdvanceOf(glyph.Index)) / 2 : 0;
      layout_.Glyphs.push_back({glyph.Face, glyph.Index, cluster, size,
                                Vec2(inset + glyph.OffsetX, glyph.OffsetY) * size,
                                (cell > 0 ? cell : glyph.Advance) * size, span.Colour, nullptr});
    }
  }

  char32_t LetterOf(std::size_t glyph) const {
    std::string_view rest = std::string_view(text_).substr(layout_.Glyphs[glyph].Cluster);
    return TakeCharacter(rest);
  }

  // A line ends at a line feed, or after the last space, hyphen or ideograph that still fits.
  void Break() {
    auto& glyphs = layout_.Glyphs;
    // The small extra keeps rounding from breaking a line that fits exactly. With an ellipsis the
    // limit is out of reach, so that CutOff can shorten the line instead.
    const float most = options_.Ellipsis ? 1e9f : options_.Width + 0.01f;
    std::size_t first = 0, good = 0;  // good: where the line may end
    float width = 0, inked = 0;  // width of the line with and without the spaces at its end
    float goodInked = 0;
    for (std::size_t i = 0; i < glyphs.size(); ++i) {
      const char32_t letter = LetterOf(i);
      if (letter == '\n') {
        // The line feed stays in the glyph list but belongs to no line.
        EndLine(first, i, inked);
        glyphs[i].Advance = 0;
        first = good = i + 1;
        width = inked = 0;
        continue;
      }
      const bool space = letter == ' ' || letter == 0x200B;
      if (IsIdeograph(letter) && i > first) good = i, goodInked = inked;
      // Spaces may hang over the edge and never start a break. Requiring i > first leaves at least
      // one glyph on the line, however narrow the width. Example: with width 100 and glyphs of 20,
      // "ab cdef" overflows at e; the line ends after the space with width 40, and c and d move
      // down.
      if (!space && width + glyphs[i].Advance > most && i > first) {
        const bool between = good > first;
        EndLine(first, between ? good : i, between ? goodInked : inked);
        first = between ? good : i;
        good = first;
        width = inked = 0;
        // The glyphs carried over to the new line are measured again. There is no space among
        // them, since a space would have moved good behind itself, so inked equals width.
        for (std::size_t k = first; k < i; ++k) width += glyphs[k].Advance;
        inked = width;
      }
      width += glyphs[i].Advance;
      if (space) {
        good = i + 1, goodInked = inked;
      } else {
        inked = width;
        if (letter == '-') good = i + 1, goodInked = inked;
      }
    }
    // Runs even with no glyphs left, so there is at least one line, which CutOff relies on. Text
    // that ends in a line feed gets an empty last line.
    EndLine(first, glyphs.size(), inked);
    if (options_.Ellipsis) CutOff();
    for (const TextLayout::Line& line : layout_.Lines) layout_.Size.x = std::max(layout_.Size.x, line.Width);
    layout_.Size.y = static_cast<float>(layout_.Lines.size()) * style_.LineHeight * options_.Scale;
  }

  void EndLine(std::size_t first, std::size_t end, float width) {
    float pen = 0;
    for (std::size_t i = first; i < end; ++i) {
      layout_.Glyphs[i].Pen.x += pen;
      pen += layout_.Glyphs[i].Advance;
    }
    layout_.Lines.push_back({first, end, width});
  }

  void CutOff() {
    TextLayout::Line& line = layout_.Lines.front();
    layout_.Lines.resize(1);
    if (line.Width <= options_.Width || !style_.Face) return;
    shaped_.clear();
    style_.Face->Shape("\xE2\x80\xA6", shaped_);
    if (shaped_.empty()) return;
    const float size = style_.Size * options_.Scale, advance = shaped_[0].Advance * size;
    auto& glyphs = layout_.Glyphs;
    // Drops glyphs until the ellipsis fits. With width 100, six glyphs of 20 and an ellipsis of
    // 20, four glyphs stay and the line is 100 wide. If none fits, the ellipsis stands alone at 0.
    while (line.End > line.First &&
           glyphs[line.End - 1].Pen.x + glyphs[line.End - 1].Advance + advance > options_.Width)
      --line.End;
    const float pen = line.End > line.First ? glyphs[line.End - 1].Pen.x + glyphs[line.End - 1].Advance : 0;
    // Cluster and colour must be read before the resize below removes glyphs. The ellipsis takes
    // the place in the text of the first glyph dropped.
    const std::uint32_t cluster = line.End < glyphs.size() ? glyphs[line.End].Cluster : 0;
    const auto colour = line.End > line.First ? glyphs[line.End - 1].Colour : std::nullopt;
    glyphs.resize(line.End);
    glyphs.push_back({shaped_[0].Face, shaped_[0].Index, cluster, size, Vec2(pen, 0), advance, colour, nullptr});
    ++line.End;
    line.Width = pen + advance;
  }

  const TextStyle& style_;
  const TextOptions& options_;
  std::string text_;
  std::vector<ShapedGlyph> shaped_;
  TextLayout layout_;
};

}  // namespace

TextLayout LayOutText(std::string_view text, const TextStyle& style, const TextOptions& options) {
  return Builder(style, options).Run(text);
}

}  // namespace engine
