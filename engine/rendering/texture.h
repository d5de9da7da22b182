#pragma once
#include <cstdint>
#include <span>

#include "engine/rendering/picture.h"

namespace engine {

enum class PixelFormat : std::uint8_t {
  Colour,  // 4 bytes a pixel: red, green, blue, alpha
  Coverage,  // 1 byte a pixel: white that covers so much. Glyph atlases, soft blobs
  // 4 bytes a pixel that are no colour, kept as they are. Not cleared at first: the first Update must cover it all.
  Values,
};
enum class TextureWrap : std::uint8_t { Clamp, Repeat, Mirror };

// Pixels on the graphics chip. Without a screen it keeps its size and nothing else. It must exist until the frames that
// use it are drawn.
class Texture {
 public:
  Texture(int width, int height, PixelFormat format = PixelFormat::Colour);  // clear at first
  explicit Texture(const Picture& picture);
  ~Texture();
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  int Width() const { return width_; }
  int Height() const { return height_; }
  PixelFormat Format() const { return format_; }

  // Replaces a rectangle, from the upper left corner, rows without gaps. Batches of this frame show the new pixels.
  // Throws OutOfRange when it leaves the texture, and InvalidArgument for too few pixels.
  void Update(int x, int y, int width, int height, std::span<const std::uint8_t> pixels);
  Picture Read() const;  // its pixels as they are now; slow. Empty without a screen
  void SetWrap(TextureWrap wrap);
  void SetSmooth(bool smooth);  // true by default: blends between pixels
  void MakeSmaller();  // adds mipmaps, which a picture needs when it is drawn at less than half its size

  std::uint32_t Handle() const { return handle_; }  // the renderer's own

 private:
  int width_, height_;
  PixelFormat format_;
  std::uint32_t handle_ = 0;
};

}  // namespace engine
