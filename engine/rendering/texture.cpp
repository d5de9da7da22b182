/*
 * Keeps pixels in an OpenGL texture and converts them on the way in and out. Colour pixels are
 * stored multiplied by their alpha: Update multiplies them and Read divides again, while Values
 * pass through both unchanged. Coverage has one channel, which shaders see as four. Without a
 * screen the handle stays 0, and the methods that call OpenGL return before they do so.
 */
#include "engine/rendering/texture.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <vector>

#include "engine/errors/errors.h"
#include "engine/loop/cost_of.h"
#include "engine/rendering/screen.h"

namespace engine {

Texture::Texture(int width, int height, PixelFormat format) : width_(width), height_(height), format_(format) {
  const CostOf cost("new textures");
  // Checked before the screen, so that a wrong size throws without one too.
  if (width < 1 || height < 1) throw InvalidArgument("A texture needs at least one pixel.", "width");
  if (!screen) return;
  glGenTextures(1, &handle_);
  SetSmooth(true);  // first: a driver that expects mipmaps reserves a third more memory
  const bool colour = format != PixelFormat::Coverage;
  const GLenum channels = colour ? GL_RGBA : GL_RED;
  glTexImage2D(GL_TEXTURE_2D, 0, colour ? GL_RGBA8 : GL_R8, width, height, 0, channels, GL_UNSIGNED_BYTE, nullptr);
  constexpr int Rows = 16;  // rows cleared at once: a second copy of the whole would cost too much memory
  // Empty for Values, which skips the loop below. Four bytes a pixel are more than Coverage needs,
  // but enough for both other formats.
  const std::vector<std::uint8_t> clear(format == PixelFormat::Values ? 0 : std::size_t(width) * Rows * 4);
  // Rows come without gaps. With OpenGL's default alignment of 4, a Coverage row 5 pixels wide
  // would be read as 8 bytes.
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  for (int y = 0; y < height && !clear.empty(); y += Rows)
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, y, width, std::min(Rows, height - y), channels, GL_UNSIGNED_BYTE,
                    clear.data());
  if (!colour) {  // shaders read premultiplied white
    for (const GLenum channel : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
      glTexParameteri(GL_TEXTURE_2D, channel, GL_RED);
  }
  SetWrap(TextureWrap::Clamp);
}

// The other constructor has finished when Update runs, so if Update throws, the destructor still
// frees the handle.
Texture::Texture(const Picture& picture) : Texture(picture.Width, picture.Height) {
  Update(0, 0, width_, height_, picture.Pixels);
}

Texture::~Texture() {
  if (handle_ && screen) glDeleteTextures(1, &handle_);
}

void Texture::Update(int x, int y, int width, int height, std::span<const std::uint8_t> pixels) {
  const CostOf cost("new textures");
  const bool colour = format_ != PixelFormat::Coverage;
  // Both checks come before the test of the handle, so that wrong arguments throw without a screen
  // too.
  if (x < 0 || y < 0 || x + width > width_ || y + height > height_)
    throw OutOfRange("The rectangle leaves the texture.", "x");
  if (pixels.size() < std::size_t(width) * height * (colour ? 4 : 1))
    throw InvalidArgument("There are too few pixels.", "pixels");
  // An empty rectangle must end here, because the strip height below divides by the width.
  if (!handle_ || width == 0 || height == 0) return;

  glBindTexture(GL_TEXTURE_2D, handle_);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  const auto put = [&](int row, int rows, const std::uint8_t* from) {
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y + row, width, rows, colour ? GL_RGBA : GL_RED, GL_UNSIGNED_BYTE, from);
  };
  if (format_ != PixelFormat::Colour) return put(0, height, pixels.data());
  // Darkened by their alpha, so that blending between pixels makes no dark rims. A strip at a time: new memory for a
  // second copy of the whole would cost more than all the rest.
  const int strip = std::clamp((1 << 18) / width, 1, height);
  std::vector<std::uint8_t> darkened;
  // A strip holds about 2^18 pixels, or 1 MiB: 256 rows at a width of 1024. A wider row than that
  // still goes up whole, as a strip has at least one row.
  for (int row = 0; row < height; row += strip) {
    const int rows = std::min(strip, height - row);
    const std::uint8_t* const from = &pixels[std::size_t(row) * width * 4];
    darkened.assign(from, from + std::size_t(rows) * width * 4);
    for (std::size_t i = 0; i < darkened.size(); i += 4) {
      const int alpha = darkened[i + 3];
      // Adding 127 rounds to the nearest: 200 at alpha 128 becomes (25600 + 127) / 255 = 100.
      // Opaque pixels stay as they are.
      for (int k = 0; k < 3 && alpha < 255; ++k)
        darkened[i + k] = static_cast<std::uint8_t>((darkened[i + k] * alpha + 127) / 255);
    }
    put(row, rows, darkened.data());
  }
}

Picture Texture::Read() const {
  if (!handle_) return {};
  // The caller may be in the middle of drawing into a framebuffer, so its read binding is put back
  // below.
  GLint former = 0;
  glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &former);
  GLuint frame = 0;
  glGenFramebuffers(1, &frame);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, frame);
  glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, handle_, 0);
  Picture picture(width_, height_);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(0, 0, width_, height_, GL_RGBA, GL_UNSIGNED_BYTE, picture.Pixels.data());
  glBindFramebuffer(GL_READ_FRAMEBUFFER, static_cast<GLuint>(former));
  glDeleteFramebuffers(1, &frame);

  if (format_ == PixelFormat::Values) return picture;
  for (std::size_t i = 0; i < picture.Pixels.size(); i += 4) {
    std::uint8_t* const pixel = &picture.Pixels[i];
    // Reading through a framebuffer ignores the swizzle, so the coverage arrives in red alone and
    // is turned back into white with alpha.
    if (format_ == PixelFormat::Coverage) {
      pixel[3] = pixel[0];
      std::fill_n(pixel, 3, std::uint8_t{255});
    } else if (const int alpha = pixel[3]; alpha > 0 && alpha < 255) {  // undoes the premultiplication in Update
      // Rounding in Update loses a little: 200 at alpha 128 was stored as 100 and comes back as
      // 199. The limit of 255 catches stored colours brighter than their alpha.
      for (int k = 0; k < 3; ++k)
        pixel[k] = static_cast<std::uint8_t>(std::min(255, (pixel[k] * 255 + alpha / 2) / alpha));
    }
  }
  return picture;
}

void Texture::SetWrap(TextureWrap wrap) {
  if (!handle_) return;
  const GLint how = wrap == TextureWrap::Clamp    ? GL_CLAMP_TO_EDGE
                    : wrap == TextureWrap::Repeat ? GL_REPEAT
                                                  : GL_MIRRORED_REPEAT;
  glBindTexture(GL_TEXTURE_2D, handle_);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, how);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, how);
}

void Texture::SetSmooth(bool smooth) {
  if (!handle_) return;
  // The texture stays bound afterwards, as after SetWrap; the constructor relies on this for its
  // next calls.
  glBindTexture(GL_TEXTURE_2D, handle_);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, smooth ? GL_LINEAR : GL_NEAREST);
}

// The mipmaps are made from the present pixels. Update writes the full size alone, so call this
// again after it. A later SetSmooth replaces the filter and with it the use of the mipmaps.
void Texture::MakeSmaller() {
  if (!handle_) return;
  glBindTexture(GL_TEXTURE_2D, handle_);
  glGenerateMipmap(GL_TEXTURE_2D);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
}

}  // namespace engine
