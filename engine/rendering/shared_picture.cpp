#include "engine/rendering/shared_picture.h"

#include <epoxy/gl.h>
#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cstddef>
#include <vector>

namespace engine {
namespace {

// The driver imports only memory that begins with its own header, which this one copies. A version of the driver with
// another header refuses it, and Works returns false.
struct MemoryHead {
  std::size_t Size;  // size of the file
  std::size_t Begin = sizeof(MemoryHead);  // place of the first pixel in the file
  std::array<std::uint8_t, 16> Driver{0x6c, 0xb9, 0xee, 0x07, 0x4a, 0x0b, 0xad, 0x7b,  // SHA-1 of "llvmpipe"
                                      0x01, 0x2e, 0x1b, 0xe9, 0x69, 0x7e, 0x53, 0x0f};
  std::array<std::size_t, 3> Unused{};
  std::size_t BeginAgain = sizeof(MemoryHead);  // right before the pixels: the driver lets go of the memory with it
};
static_assert(sizeof(MemoryHead) == 64);  // so that rows begin at cache lines

constexpr int RoundUp(int value, int step) { return (value + step - 1) / step * step; }
std::size_t PixelsInRow(int width) { return RoundUp(width, 16); }  // whole cache lines

std::uint32_t SwapRedAndBlue(std::uint32_t pixel) {
  return (pixel & 0xff00ff00) | (pixel & 0xff) << 16 | (pixel >> 16 & 0xff);
}

}  // namespace

bool SharedPicture::Works() {
  if (!epoxy_has_gl_extension("GL_EXT_memory_object_fd")) return false;
  constexpr int Width = 36, Height = 2;  // its rows end elsewhere if the driver pads them to another length
  const SharedPicture picture(Width, Height, 0);
  glBindFramebuffer(GL_FRAMEBUFFER, picture.Frame());
  glClearColor(1, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  glFinish();
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  while (glGetError() != GL_NO_ERROR) {  // clears the errors of a driver that refused
  }
  std::array<std::uint32_t, Width * Height> seen{};
  picture.Read(seen.data(), Width);
  return std::ranges::all_of(seen, [](std::uint32_t pixel) { return pixel == 0xffff0000; });
}

SharedPicture::SharedPicture(int width, int height, std::uint32_t depth)
    : width_(width), height_(height), file_(memfd_create("picture", MFD_CLOEXEC)) {
  const MemoryHead head{.Size = sizeof(MemoryHead) + PixelsInRow(width) * RoundUp(height, 4) * 4};
  const bool isThere = ftruncate(file_, static_cast<off_t>(head.Size)) == 0 &&
                       pwrite(file_, &head, sizeof head, 0) == static_cast<ssize_t>(sizeof head);
  glCreateMemoryObjectsEXT(1, &memory_);
  // The driver closes this copy of the file's handle.
  if (isThere) glImportMemoryFdEXT(memory_, head.Size, GL_HANDLE_TYPE_OPAQUE_FD_EXT, dup(file_));
  glGenTextures(1, &texture_);
  glBindTexture(GL_TEXTURE_2D, texture_);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
  glTexStorageMem2DEXT(GL_TEXTURE_2D, 1, GL_RGBA8, width, height, memory_, 0);
  glGenFramebuffers(1, &frame_);
  glBindFramebuffer(GL_FRAMEBUFFER, frame_);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture_, 0);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth);
}

SharedPicture::~SharedPicture() {
  glDeleteFramebuffers(1, &frame_);
  glDeleteTextures(1, &texture_);
  glDeleteMemoryObjectsEXT(1, &memory_);
  close(file_);
}

void SharedPicture::Read(std::uint32_t* to, int pitch) const {
  // The file is read and not mapped: mapped memory would count twice, for the driver and for the game.
  constexpr int Rows = 16;  // rows copied at once: so few stay in the processor's cache
  const std::size_t row = PixelsInRow(width_);
  std::vector<std::uint32_t> some(row * Rows);
  for (int y = 0; y < height_; y += Rows) {
    const int rows = std::min(Rows, height_ - y);
    const std::size_t bytes = rows * row * 4, begin = sizeof(MemoryHead) + y * row * 4;
    if (pread(file_, some.data(), bytes, static_cast<off_t>(begin)) != static_cast<ssize_t>(bytes)) return;
    for (int i = 0; i < rows; ++i) {
      const std::uint32_t* const from = some.data() + i * row;
      std::transform(from, from + width_, to + std::size_t(height_ - 1 - y - i) * pitch, SwapRedAndBlue);
    }
  }
}

}  // namespace engine
