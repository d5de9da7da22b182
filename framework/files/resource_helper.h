#pragma once
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/data/assets.h"
#include "engine/rendering/texture.h"
#include "framework/files/path_utilities.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// Finds assets by their paths, with either kind of slash and without an extension. Null when there is none, which is no
// error.
struct ResourceHelper {
  template <class T = Object>
  static T* LoadResource(std::string_view path) {
    return assets->Find<T>(PathUtilities::FormEnginePath(path));
  }
  template <class T = Object>
  static T* TryLoadResource(std::string_view path) {
    return LoadResource<T>(path);
  }
  static std::optional<std::string> LoadText(std::string_view path);  // the content of a .txt file

  // The path is below the assets' folder and includes the extension.
  static std::unique_ptr<Texture> TryLoadTexture(std::string_view fullPath);
  static std::unique_ptr<Texture> LoadTextureFromFile(const std::string& textureFilename, bool useMipMaps = false);
};

struct PNGTool {
  // False when the path is empty. A missing or broken picture is logged, and `destination` stays unchanged.
  static bool LoadFromBytes(std::unique_ptr<Texture>& destination, std::string_view pngPath);
};

}  // namespace Ostrel::Nembra::Utilities
