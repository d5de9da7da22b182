#pragma once
#include "engine/rendering/texture.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

struct Texture2DExtensions {
  static Picture Decompress(const Texture& texture) { return texture.Read(); }  // the pixels, for saving them
};

}  // namespace Ostrel::Nembra::Utilities
