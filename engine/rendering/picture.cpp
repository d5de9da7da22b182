/*
 * Decodes pictures into plain pixels of four bytes each, and writes such pixels as PNG. Files and
 * bytes in memory both end in Read, which takes over the decoded surface and reports a failed
 * decoding, so its callers pass a null surface on unchecked. LoadPicture prefers a replaced asset,
 * found by the path relative to the assets folder, to the file itself.
 */
#include "engine/rendering/picture.h"

#include <SDL_image.h>

#include <algorithm>
#include <memory>

#include "engine/errors/errors.h"
#include "engine/storage/paths.h"
#include "engine/storage/replaced_assets.h"

namespace engine {
namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

Surface Held(SDL_Surface* surface) { return {surface, &SDL_FreeSurface}; }

Picture Read(Surface surface, const std::string& what) {
  if (!surface) throw FormatError(what + ": " + IMG_GetError());
  Picture picture(surface->w, surface->h);
  // Borrows the memory of `picture`, so the blit below writes straight into the result.
  const Surface plain = Held(SDL_CreateRGBSurfaceWithFormatFrom(picture.Pixels.data(), picture.Width, picture.Height,
                                                                32, picture.Width * 4, SDL_PIXELFORMAT_RGBA32));
  // With blending on, the blit would multiply colours by their alpha and darken transparent edges.
  SDL_SetSurfaceBlendMode(surface.get(), SDL_BLENDMODE_NONE);
  if (!plain || SDL_BlitSurface(surface.get(), nullptr, plain.get(), nullptr) != 0)
    throw FormatError(what + ": " + SDL_GetError());
  return picture;
}

// Each pixel is the mean of four. Transparent pixels do not count for its colour.
Picture Halved(const Picture& picture) {
  // An odd last row or column is dropped: 5 pixels become 2.
  Picture half(picture.Width / 2, picture.Height / 2);
  for (int y = 0; y < half.Height; ++y) {
    for (int x = 0; x < half.Width; ++x) {
      int sums[4] = {};
      for (const int row : {2 * y, 2 * y + 1}) {
        for (const int column : {2 * x, 2 * x + 1}) {
          const std::uint8_t* const pixel = picture.At(column, row);
          // Weighted by alpha: one opaque pixel of red 200 beside three clear ones gives red 200
          // and alpha 63.
          for (int i = 0; i < 3; ++i) sums[i] += pixel[i] * pixel[3];
          sums[3] += pixel[3];
        }
      }
      std::uint8_t* const mean = half.At(x, y);
      // Four clear pixels have the sum 0; dividing by 1 then gives black.
      for (int i = 0; i < 3; ++i) mean[i] = static_cast<std::uint8_t>(sums[i] / std::max(sums[3], 1));
      mean[3] = static_cast<std::uint8_t>(sums[3] / 4);
    }
  }
  return half;
}

// SDL keeps data for each thread that has used it, until SDL_TLSCleanup, even after the thread has ended.
struct ForThisThread {
  ~ForThisThread() { SDL_TLSCleanup(); }
};

}  // namespace

Picture LoadPicture(const std::filesystem::path& file, int width) {
  thread_local const ForThisThread kept;
  const std::optional<std::string> replaced =
      FindReplacedAsset(file.lexically_relative(AssetsFolder()).generic_string());
  // The stream reads from `replaced` without copying it, so that must outlive the decoding.
  SDL_RWops* const source = replaced ? SDL_RWFromConstMem(replaced->data(), static_cast<int>(replaced->size()))
                                     : SDL_RWFromFile(file.c_str(), "rb");
  if (!source) throw NotFound("There is no picture " + file.string() + ".");
  if (file.extension() != ".svg") {
    // The 1 makes SDL_image close the source; the SVG calls below leave that to us.
    Picture picture = Read(Held(IMG_Load_RW(source, 1)), file.string());
    while (width > 0 && picture.Width / 2 >= width && picture.Height > 1) picture = Halved(picture);
    return picture;
  }
  Surface drawn = Held(width > 0 ? IMG_LoadSizedSVG_RW(source, width, 0) : IMG_LoadSVG_RW(source));
  SDL_RWclose(source);
  return Read(std::move(drawn), file.string());
}

Picture DecodePicture(std::span<const std::uint8_t> bytes) {
  return Read(Held(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1)),
              "A picture in memory");
}

void SavePng(const std::filesystem::path& file, const Picture& picture) {
  const Surface surface =
      Held(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<std::uint8_t*>(picture.Pixels.data()), picture.Width,
                                              picture.Height, 32, picture.Width * 4, SDL_PIXELFORMAT_RGBA32));
  if (!surface || IMG_SavePNG(surface.get(), file.c_str()) != 0)
    throw InvalidOperation("Cannot write " + file.string() + ": " + IMG_GetError());
}

}  // namespace engine
