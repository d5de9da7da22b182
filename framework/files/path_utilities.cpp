/*
 * Turns paths from one notation into another by working on their text. Joining is done in
 * CombinePath alone, and the OS and engine variants only change the slashes of its result. The
 * conversions between asset paths and full paths take the current folder of the process as the
 * project's base, so their results change with it.
 */
#include "framework/files/path_utilities.h"

#include <algorithm>
#include <filesystem>

#include "engine/storage/paths.h"
#include "engine/text/text.h"

namespace Ostrel::Nembra::Utilities::PathUtilities {

namespace fs = std::filesystem;

std::string FormOSPath(std::string_view path) {
  std::string formed(path);
  for (char& c : formed) {
    // A backslash counts as a separator on every platform, so a Linux file name that contains one
    // does not come through unchanged.
    if (c == '\\' || c == '/') c = static_cast<char>(fs::path::preferred_separator);
  }
  return formed;
}

std::string FormEnginePath(std::string_view path) {
  std::string formed(path);
  std::ranges::replace(formed, '\\', '/');
  return formed;
}

std::string FormURL(std::string_view path) { return FormEnginePath(path); }

std::string CombinePath(const std::vector<std::string>& components) {
  fs::path combined;
  for (const std::string& component : components) {
    // Appending an empty path would add a slash at the end: "a" and "" would give "a/".
    if (!component.empty()) combined /= component;
  }
  return combined.string();
}

std::string CombineOSPath(const std::vector<std::string>& components) { return FormOSPath(CombinePath(components)); }

std::string CombineEnginePath(const std::vector<std::string>& components) {
  return FormEnginePath(CombinePath(components));
}

std::string CombineOSPathAsFullPath(const std::vector<std::string>& components) {
  // "." and ".." are resolved by text alone, without following links: "/game/a/../b" becomes
  // "/game/b".
  return fs::absolute(CombineOSPath(components)).lexically_normal().string();
}

std::string GetRootFolderName() { return AssetsFolder().parent_path().filename().string(); }

std::string GetEditorProjectBaseDirectoryFullOsPath() { return fs::current_path().string(); }

std::string ConvertEngineAssetPathToFullOsPath(std::string_view assetPath) {
  // Without this, an empty asset path would turn into the base folder.
  if (assetPath.empty()) return "";
  return CombineOSPath({GetEditorProjectBaseDirectoryFullOsPath(), std::string(assetPath)});
}

std::string ConvertFullOsPathToEngineAssetPath(std::string_view fullPath) {
  const fs::path path = FormOSPath(fullPath), base = fs::current_path();
  // Compares whole components, since "/game2" does not lie in "/game".
  const auto [rest, baseEnd] =
      std::mismatch(path.begin(), path.end(), base.begin(), base.end(),
                    [](const fs::path& a, const fs::path& b) { return EqualsIgnoringCase(a.string(), b.string()); });
  // Some of the base is left unmatched, so the path lies outside it and comes back whole, with
  // only its slashes changed. For the base "/game", "/Game/Art/a.png" goes on and gives
  // "Art/a.png", and "/game" itself gives an empty text.
  if (baseEnd != base.end()) return FormEnginePath(path.string());
  fs::path inside;
  for (auto component = rest; component != path.end(); ++component) inside /= *component;
  return FormEnginePath(inside.string());
}

std::string GetPlatformFolderName() {
#ifdef __ANDROID__
  return GetPlatformFolderName(Platform::Android);
#else
  return GetPlatformFolderName(Platform::Linux);
#endif
}

std::string GetPlatformFolderName(Platform platform) {
  switch (platform) {
    case Platform::MacEditor:
    case Platform::MacPlayer: return "OSX";
    case Platform::WindowsPlayer:
    case Platform::WindowsEditor: return "Win";
    case Platform::IPhonePlayer: return "iOS";
    case Platform::Android: return "Android";
    case Platform::Linux: return "Linux";
  }
  // Reached only by a number outside the enum. The switch has no default, so that compilers can
  // warn when a new platform is not handled.
  return "";
}

}  // namespace Ostrel::Nembra::Utilities::PathUtilities
