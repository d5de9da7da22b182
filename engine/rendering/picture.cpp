#include "engine/rendering/picture.h"

#include <SDL_image.h>

#include <memory>

#include "engine/errors/errors.h"

namespace engine {
namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

Surface Held(SDL_Surface* surface) { return {surface, &SDL_FreeSurface}; }

Picture Read(Surface surface, const std::string& what) {
  if (!surface) throw FormatError(what + ": " + IMG_GetError());
  Picture picture(surface->w, surface->h);
  const Surface plain = Held(SDL_CreateRGBSurfaceWithFormatFrom(picture.Pixels.data(), picture.Width, picture.Height,
                                                                32, picture.Width * 4, SDL_PIXELFORMAT_RGBA32));
  SDL_SetSurfaceBlendMode(surface.get(), SDL_BLENDMODE_NONE);
  if (!plain || SDL_BlitSurface(surface.get(), nullptr, plain.get(), nullptr) != 0)
    throw FormatError(what + ": " + SDL_GetError());
  return picture;
}

// SDL keeps something for each thread that has used it, also after the thread's end, unless it is told.
struct ForThisThread {
  ~ForThisThread() { SDL_TLSCleanup(); }
};

}  // namespace

Picture LoadPicture(const std::filesystem::path& file, int width) {
  thread_local const ForThisThread kept;
  SDL_RWops* const source = SDL_RWFromFile(file.c_str(), "rb");
  if (!source) throw NotFound("There is no picture " + file.string() + ".");
  if (file.extension() != ".svg") return Read(Held(IMG_Load_RW(source, 1)), file.string());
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
