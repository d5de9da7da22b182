#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>
#include <unordered_map>
#include <vector>

#include "engine/math/rect.h"
#include "engine/rendering/picture.h"
#include "engine/rendering/texture.h"

namespace engine {

class Font;

// A place in one of the atlas's textures.
struct AtlasPiece {
  const Texture* Page = nullptr;
  Rect Uv;
  Vec2 Pixels{0};  // its size
};

struct GlyphPiece {
  AtlasPiece Piece;
  Vec2 Corner{0};  // of its upper left pixel, from the pen: right and up
};

// Holds every small picture of the interface, letters included, in as few textures as possible: a whole screen then
// draws in one or two calls. Pictures are drawn into it when they are first seen, at the size in which they are seen.
class Atlas {
 public:
  AtlasPiece Add(const Picture& picture);
  AtlasPiece AddWhite(int width, int height, std::span<const std::uint8_t> coverage);  // a quarter of the memory

  // White letters. `pixels`: their size; `quarter`: how many quarters of a pixel they stand right of the grid.
  const GlyphPiece& Glyph(const Font& font, std::uint32_t glyph, float pixels, int quarter, float grow);
  // White rectangles with round corners, as wide as four radii or a little more: their middle may be stretched.
  // `corners`: a bit each for the upper left, upper right, lower right and lower left one. `blur` makes a shadow of it.
  const AtlasPiece& RoundedRect(float radius, unsigned corners, float blur = 0);

  // What such a rectangle leaves uncovered of its own copy `height` pixels below it: two columns in its middle may be
  // stretched.
  const AtlasPiece& LipBelow(float radius, unsigned corners, int height);
  // A picture file at the width in which it is shown; null pieces for one that cannot be read. Ask in each frame that
  // shows it: of large ones, up to several megabytes each, only the latest are kept, and only the part that is seen (0
  // to 1, from the upper left corner).
  const AtlasPiece& File(std::int32_t spriteId, const std::filesystem::path& file, int width, const Rect& seen = Whole);

  void Clear();  // when the screen has another size: everything is drawn anew
  std::uint32_t Version() const { return version_; }  // grows when it is cleared

  bool Crowded() const { return pages_.size() > 6; }  // many sizes of many things: time to begin anew

  static constexpr Rect Whole{{0, 0}, {1, 1}};
  static constexpr int PageSize = 1024;  // pixels; white pages are twice as wide

 private:
  struct Shelf {
    int Y, Height, End;
  };
  struct Page {
    std::unique_ptr<engine::Texture> Texture;
    std::vector<Shelf> Shelves;
  };
  struct Key {
    std::uint64_t A, B;
    friend bool operator==(const Key&, const Key&) = default;
  };
  struct KeyHash {
    std::size_t operator()(const Key& key) const {
      return (key.A * 0x9E3779B97F4A7C15u) ^ (key.B * 0xC2B2AE3D27D4EB4Fu);
    }
  };
  struct LargePicture {
    std::unique_ptr<engine::Texture> Texture;
    Key File;
    Rect Part;  // of the file's picture
    std::uint64_t Seen;  // the frame that asked for it last
  };
  AtlasPiece Add(int width, int height, PixelFormat format, std::span<const std::uint8_t> pixels);
  void MakeRoomForLargePicture();
  static bool FindRoom(Page& page, int width, int height, int& x, int& y);

  std::vector<Page> pages_;
  std::vector<LargePicture> large_;  // that would fill a page
  std::unordered_map<Key, GlyphPiece, KeyHash> glyphs_;
  std::unordered_map<Key, AtlasPiece, KeyHash> shapes_;
  std::uint32_t version_ = 1;
};

}  // namespace engine
