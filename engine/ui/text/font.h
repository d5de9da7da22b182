#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/assets.h"

namespace engine {

class Font;

// A letter as it stands in a line of text. Lengths are shares of the font's size.
struct ShapedGlyph {
  const Font* Face = nullptr;
  std::uint32_t Index = 0;  // the letter's number in its Face
  std::uint32_t Cluster = 0;  // the first byte of the text that it shows
  float Advance = 0;  // distance to the next letter, with kerning
  float OffsetX = 0, OffsetY = 0;
};

// The coverage of each pixel by a letter.
struct GlyphPicture {
  int Width = 0, Height = 0;
  int Left = 0, Top = 0;  // place of the upper left pixel, measured from the pen, in pixels to the right and up
  std::vector<std::uint8_t> Coverage;
};

// A font file. Letters that it lacks come from fallback fonts.
class Font final : public DataAsset {
 public:
  static void Describe(TypeBuilder<Font>& type);
  Font();
  ~Font() override;
  void OnLoad() override;

  // Appends the text's glyphs. Their `Cluster` counts from the start of the text.
  void Shape(std::string_view text, std::vector<ShapedGlyph>& glyphs) const;
  float Ascent() const { return ascent_; }  // above the baseline, as a share of the size
  float Descent() const { return descent_; }  // below the baseline, as a share of the size
  float AdvanceOf(std::uint32_t glyph) const;  // distance to the next letter, without kerning

  // `shift`: offset to the right of the pixel grid, in pixels. `grow`: pixels added all around, for outlines.
  GlyphPicture Draw(std::uint32_t glyph, float pixels, float shift, float grow) const;

 private:
  struct Face;
  bool Has(char32_t letter) const;
  const Font& For(char32_t letter) const;
  void ShapeRun(std::string_view text, std::size_t begin, std::size_t end, std::vector<ShapedGlyph>& glyphs) const;

  std::string file_;  // below the system's font folder
  std::vector<Ref<Font>> fallbacks_;  // searched in this order for letters that this font lacks
  std::unique_ptr<Face> face_;
  float ascent_ = 0.88f, descent_ = 0.12f;
};

}  // namespace engine
