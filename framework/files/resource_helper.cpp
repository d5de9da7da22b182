/*
 * Loads texts and pictures by path. Both texture loaders pass the file's bytes to Decoded, which
 * logs a broken picture but returns null for a missing file without a word; PNGTool builds on
 * TryLoadTexture and adds a message for either case.
 */
#include "framework/files/resource_helper.h"

#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"

namespace Ostrel::Nembra::Utilities {

static std::unique_ptr<Texture> Decoded(const std::optional<std::string>& file, std::string_view name) {
  if (!file) return nullptr;
  try {
    return std::make_unique<Texture>(
        DecodePicture({reinterpret_cast<const std::uint8_t*>(file->data()), file->size()}));
  } catch (const Error& error) {
    LogError(std::string(name) + ": " + error.what());
    return nullptr;
  }
}

std::optional<std::string> ResourceHelper::LoadText(std::string_view path) {
  return ReadAsset(PathUtilities::FormEnginePath(path) + ".txt");
}

std::unique_ptr<Texture> ResourceHelper::TryLoadTexture(std::string_view fullPath) {
  // A full path into the assets' folder is cut to the part below it, and others are used as they
  // are. The slash at the end keeps "/game/Assets2/a.png" from matching "/game/Assets".
  const std::string path = PathUtilities::FormEnginePath(fullPath), folder = AssetsFolder().generic_string() + "/";
  return Decoded(ReadAsset(path.starts_with(folder) ? path.substr(folder.size()) : path), path);
}

std::unique_ptr<Texture> ResourceHelper::LoadTextureFromFile(const std::string& textureFilename, bool useMipMaps) {
  std::unique_ptr<Texture> texture = Decoded(ReadFile(textureFilename), textureFilename);
  if (texture && useMipMaps) texture->MakeSmaller();
  return texture;
}

bool PNGTool::LoadFromBytes(std::unique_ptr<Texture>& destination, std::string_view pngPath) {
  if (pngPath.empty()) return false;
  if (auto texture = ResourceHelper::TryLoadTexture(pngPath)) {
    destination = std::move(texture);
  } else {
    LogError("There is no picture " + std::string(pngPath));
  }
  // Tells only that a path was given; it is true after a failed load, too.
  return true;
}

}  // namespace Ostrel::Nembra::Utilities
