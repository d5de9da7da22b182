/*
 * Loads a font file, turns text into placed glyphs with HarfBuzz and draws single glyphs with
 * FreeType. Shape splits a text into runs by the font that has the letters and gives the runs to
 * ShapeRun of that font; the glyphs remember their font, so Draw and AdvanceOf can be asked of the
 * right one. Measures are shares of the font size, while pictures are made for a size in pixels.
 * Both libraries work on state kept in Face, which the const methods change too, so one font must
 * not be used by two threads at once.
 */
#include "engine/ui/text/font.h"

#include <hb-ft.h>
#include <hb.h>

#include <algorithm>
#include <cmath>
#include <filesystem>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/storage/paths.h"
#include "engine/text/unicode.h"

#include FT_FREETYPE_H
#include FT_OUTLINE_H

namespace engine {

namespace {

// On phones the fonts come with the game, on desktops they are installed.
std::string PathOf(const std::string& file) {
  const std::filesystem::path own = AssetsFolder() / "fonts" / file;
  return std::filesystem::exists(own) ? own.string() : "/usr/share/fonts/opentype/" + file;
}

struct Library {
  FT_Library Handle = nullptr;
  Library() { FT_Init_FreeType(&Handle); }
  ~Library() { FT_Done_FreeType(Handle); }
};
std::shared_ptr<Library> SharedLibrary() {  // freed with the last font
  // The weak pointer does not keep the library alive. It is itself never destroyed, so it stays
  // usable while other statics are torn down at exit.
  static std::weak_ptr<Library>& known = *new std::weak_ptr<Library>;
  std::shared_ptr<Library> library = known.lock();
  if (!library) known = library = std::make_shared<Library>();
  return library;
}

// Grows the covered area by a disc of this radius. Outlines from stroked contours would leave holes where letters curl.
void Grow(GlyphPicture& picture, float radius) {
  // Room for the radius rounded up, and one pixel more for the partly covered rim: a radius of 2.5
  // gives 4.
  const int edge = static_cast<int>(std::ceil(radius)) + 1;
  const int width = picture.Width + 2 * edge, height = picture.Height + 2 * edge;
  // `wide` holds, for each pixel, the largest coverage within `reach` pixels to either side.
  std::vector<std::uint8_t> source(static_cast<std::size_t>(width) * height), wide, grown(source.size());
  for (int y = 0; y < picture.Height; ++y) {
    std::copy_n(&picture.Coverage[static_cast<std::size_t>(y) * picture.Width], picture.Width,
                &source[static_cast<std::size_t>(y + edge) * width + edge]);
  }
  wide = source;
  // Reads from the source but keeps the larger value in the target. So calling it with 1, 2, 3 in
  // turn makes `wide` cover all distances up to the last.
  const auto widen = [&](std::vector<std::uint8_t>& to, int by, float share) {
    for (int y = 0; y < height; ++y) {
      const std::uint8_t* from = &source[static_cast<std::size_t>(y) * width];
      std::uint8_t* row = &to[static_cast<std::size_t>(y) * width];
      for (int x = by; x < width - by; ++x) {
        const auto side = static_cast<std::uint8_t>(static_cast<float>(std::max(from[x - by], from[x + by])) * share);
        row[x] = std::max(row[x], side);
      }
    }
  };
  std::vector<std::uint8_t> edged;
  const auto addRows = [&](int to, float share) {  // of `edged`, moved by `to` rows
    for (int y = std::max(0, -to); y < std::min(height, height - to); ++y) {
      const std::uint8_t* from = &edged[static_cast<std::size_t>(y + to) * width];
      std::uint8_t* row = &grown[static_cast<std::size_t>(y) * width];
      for (int x = 0; x < width; ++x) {
        row[x] = std::max(row[x], share < 1 ? static_cast<std::uint8_t>(static_cast<float>(from[x]) * share) : from[x]);
      }
    }
  };
  // The disc is put together from rows. With a radius of 2.5, rows 0 and 1 reach 2 whole pixels to
  // the side, row 2 reaches 1, and row 3 reaches 0 at half strength. Going by reach lets rows of
  // the same width share one `wide`.
  for (int reach = 0; reach <= edge; ++reach) {
    if (reach > 0) widen(wide, reach, 1);
    for (int dy = 0; dy <= edge; ++dy) {  // the rows of the disc that are as wide as this
      const float high = static_cast<float>(dy);
      const float half = radius * radius - high * high;
      const float rowReach = half >= 0 ? std::sqrt(half) : -1;
      const float rowShare = half >= 0 ? 1 : radius + 1 - high;  // the last row is covered in part
      if (rowShare <= 0 || static_cast<int>(std::max(rowReach, 0.f)) != reach) continue;
      edged = wide;
      // Adds the fraction of the reach as a weaker pixel at the side: a reach of 2.5 gives the
      // third pixel half of the coverage.
      widen(edged, std::min(reach + 1, edge), std::max(rowReach, 0.f) - static_cast<float>(reach));
      addRows(dy, rowShare);
      // The disc is symmetrical; the middle row must be added only once.
      if (dy > 0) addRows(-dy, rowShare);
    }
  }
  picture.Width = width;
  picture.Height = height;
  // The picture grew on all sides, so its corner moves out and the letter stays where it was.
  picture.Left -= edge;
  picture.Top += edge;
  picture.Coverage = std::move(grown);
}

}  // namespace

struct Font::Face {
  // As a member it is released after the destructor's body has run, so the library outlives the
  // FreeType face that was opened with it.
  std::shared_ptr<Library> Library = SharedLibrary();
  FT_Face Drawn = nullptr;
  hb_font_t* Shaped = nullptr;
  hb_buffer_t* Buffer = hb_buffer_create();
  float UnitsPerEm = 1000;

  explicit Face(const std::string& file) {
    if (FT_New_Face(Library->Handle, file.c_str(), 0, &Drawn)) throw NotFound("no font file " + file);
    UnitsPerEm = Drawn->units_per_EM;
    hb_face_t* face = hb_ft_face_create_referenced(Drawn);
    Shaped = hb_font_create(face);  // measures in the font's own units, for any size
    // Gives up only this reference; the HarfBuzz font holds its own.
    hb_face_destroy(face);
  }
  ~Face() {
    hb_buffer_destroy(Buffer);
    if (Shaped) hb_font_destroy(Shaped);
    if (Drawn) FT_Done_Face(Drawn);
  }
};

void Font::Describe(TypeBuilder<Font>& type) { type.Field("File", &Font::file_).Field("Fallbacks", &Font::fallbacks_); }

Font::Font() = default;
Font::~Font() = default;

void Font::OnLoad() {
  try {
    face_ = std::make_unique<Face>(PathOf(file_));
    ascent_ = static_cast<float>(face_->Drawn->ascender) / face_->UnitsPerEm;
    // FreeType gives the descender as a negative number below the baseline. With 1000 units, 800
    // and -200 become 0.8 and 0.2.
    descent_ = -static_cast<float>(face_->Drawn->descender) / face_->UnitsPerEm;
  } catch (const std::exception& error) {
    // A first load that fails leaves face_ empty, which the methods below check before they use
    // it.
    LogError(Name() + ": " + error.what(), this);  // texts in this font stay invisible
  }
}

bool Font::Has(char32_t letter) const {
  hb_codepoint_t glyph;
  return face_ && hb_font_get_nominal_glyph(face_->Shaped, letter, &glyph);
}

const Font& Font::For(char32_t letter) const {
  if (Has(letter)) return *this;
  // Asks the fallbacks in their order, but not the fallbacks of those. If none has the letter,
  // this font draws its sign for missing glyphs.
  for (const Ref<Font>& other : fallbacks_) {
    if (other && other->Has(letter)) return *other;
  }
  return *this;
}

void Font::Shape(std::string_view text, std::vector<ShapedGlyph>& glyphs) const {
  const Font* now = nullptr;
  std::size_t begin = 0;
  for (std::string_view rest = text; !rest.empty();) {
    const std::size_t start = text.size() - rest.size();
    const char32_t letter = TakeCharacter(rest);
    // Spaces and control characters stay with the run before them, so they do not split it. In "ab
    // 漢字 c", with the signs found only in a fallback, the runs are "ab ", "漢字 " and "c", at bytes
    // 0, 3 and 10.
    const Font* font = letter <= ' ' && now ? now : &For(letter);
    if (now && font != now) {
      now->ShapeRun(text, begin, start, glyphs);
      begin = start;
    }
    now = font;
  }
  if (now) now->ShapeRun(text, begin, text.size(), glyphs);
}

void Font::ShapeRun(std::string_view text, std::size_t begin, std::size_t end, std::vector<ShapedGlyph>& glyphs) const {
  if (!face_ || begin == end) return;
  hb_buffer_t* buffer = face_->Buffer;
  hb_buffer_clear_contents(buffer);
  // HarfBuzz gets the whole text and the bounds of the run. It thus sees the letters on either
  // side, which matters in joined scripts, and its clusters are byte positions in the whole text,
  // not in the run.
  hb_buffer_add_utf8(buffer, text.data(), static_cast<int>(text.size()), static_cast<unsigned>(begin),
                     static_cast<int>(end - begin));
  hb_buffer_guess_segment_properties(buffer);
  hb_shape(face_->Shaped, buffer, nullptr, 0);

  unsigned count = 0;
  const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
  const float unit = 1 / face_->UnitsPerEm;
  glyphs.reserve(glyphs.size() + count);
  for (unsigned i = 0; i < count; ++i) {
    // Added behind the glyphs of earlier runs. An advance of 500 in a font of 1000 units becomes
    // 0.5, to be multiplied by the font size.
    glyphs.push_back({this, infos[i].codepoint, infos[i].cluster, static_cast<float>(places[i].x_advance) * unit,
                      static_cast<float>(places[i].x_offset) * unit, static_cast<float>(places[i].y_offset) * unit});
  }
}

float Font::AdvanceOf(std::uint32_t glyph) const {
  return face_ ? static_cast<float>(hb_font_get_glyph_h_advance(face_->Shaped, glyph)) / face_->UnitsPerEm : 0;
}

GlyphPicture Font::Draw(std::uint32_t glyph, float pixels, float shift, float grow) const {
  GlyphPicture picture;
  if (!face_) return picture;
  FT_Face face = face_->Drawn;
  // FreeType counts in 64ths, so 16.5 pixels are 1056; at 72 dots per inch a point is a pixel. The
  // setting stays in the shared face, so it is made anew for each glyph.
  FT_Set_Char_Size(face, 0, static_cast<FT_F26Dot6>(std::lround(pixels * 64)), 72, 72);
  if (FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return picture;
  // Moves the outline before it becomes pixels, so a shift of 0.25 changes the coverage at the
  // edges instead of being lost to whole pixels.
  FT_Outline_Translate(&face->glyph->outline, static_cast<FT_Pos>(std::lround(shift * 64)), 0);
  if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL)) return picture;
  const FT_Bitmap& bitmap = face->glyph->bitmap;
  picture.Width = static_cast<int>(bitmap.width);
  picture.Height = static_cast<int>(bitmap.rows);
  picture.Left = face->glyph->bitmap_left;
  picture.Top = face->glyph->bitmap_top;
  picture.Coverage.resize(static_cast<std::size_t>(picture.Width) * picture.Height);
  for (int y = 0; y < picture.Height; ++y) {
    // Rows of the bitmap lie pitch bytes apart, which may be more than the width; the copy is
    // packed tightly.
    std::copy_n(bitmap.buffer + y * bitmap.pitch, picture.Width,
                &picture.Coverage[static_cast<std::size_t>(y) * picture.Width]);
  }
  // A space has an empty bitmap and stays empty, since there is nothing to grow.
  if (grow > 0 && picture.Width > 0) Grow(picture, grow);
  return picture;
}

}  // namespace engine
