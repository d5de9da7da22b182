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

// A picture's place in one of the atlas's textures.
struct AtlasPiece {
  const Texture* Page = nullptr;
  Rect Uv;
  Vec2 Pixels{0};  // size of the piece
};

struct GlyphPiece {
  AtlasPiece Piece;
  Vec2 Corner{0};  // place of the upper left pixel, measured from the pen, in pixels to the right and up
};

// Holds every small picture of the interface, letters included, in as few textures as possible: a whole screen then
// needs one or two draw calls. A picture is drawn into the atlas when it is first shown, at the size in which it is
// shown.
class Atlas {
 public:
  AtlasPiece Add(const Picture& picture);
  AtlasPiece AddWhite(int width, int height, std::span<const std::uint8_t> coverage);  // takes a quarter of the memory

  // A white letter. `pixels`: its size. `quarter`: its offset to the right of the pixel grid, in quarters of a pixel.
  // `grow`: pixels added all around, for outlines.
  const GlyphPiece& Glyph(const Font& font, std::uint32_t glyph, float pixels, int quarter, float grow);
  // A white rectangle with round corners, as wide as four radii or a little more, whose middle may be stretched.
  // `radius` in pixels. `corners`: a bit each for the upper left, upper right, lower right and lower left corner.
  // `blur` in pixels turns the rectangle into a shadow.
  const AtlasPiece& RoundedRect(float radius, unsigned corners, float blur = 0);

  // Its outline alone, `width` pixels wide. It lies inside the rectangle.
  const AtlasPiece& RoundedOutline(float radius, float width);

  // The part of a copy of such a rectangle, `height` pixels lower, that the rectangle itself does not cover. Two
  // columns in its middle may be stretched.
  const AtlasPiece& LipBelow(float radius, unsigned corners, int height);
  // A picture file at the width in which it is shown; a piece without a texture when it cannot be read. Call it in each
  // frame that shows the picture: of large ones, which take up to several megabytes, only the latest are kept. `seen`
  // is the visible part, 0 to 1 from the upper left corner; of large pictures only that part is kept.
  const AtlasPiece& File(std::int32_t spriteId, const std::filesystem::path& file, int width, const Rect& seen = Whole);

  void Clear();  // forgets all pieces, which are then drawn again: for another screen size
  std::uint32_t Version() const { return version_; }  // grows with each Clear

  // True when the atlas should be cleared, because it holds the same pictures in many sizes.
  bool Crowded() const { return pages_.size() > 6; }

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
    Rect Part;  // the kept part of the file's picture, 0 to 1 from the upper left corner
    std::uint64_t Seen;  // number of the frame that last asked for it
  };
  AtlasPiece Add(int width, int height, PixelFormat format, std::span<const std::uint8_t> pixels);
  void MakeRoomForLargePicture();
  static bool FindRoom(Page& page, int width, int height, int& x, int& y);

  std::vector<Page> pages_;
  std::vector<LargePicture> large_;  // pictures too large for a page
  std::unordered_map<Key, GlyphPiece, KeyHash> glyphs_;
  // B keeps the kinds of keys apart: the blur of a rectangle begins at bit 0, the width of an outline at bit 20, the
  // height of a lip at bit 40, and a file has the complement of its width.
  std::unordered_map<Key, AtlasPiece, KeyHash> shapes_;
  std::uint32_t version_ = 1;
};

}  // namespace engine
