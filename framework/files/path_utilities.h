#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

enum class Platform { MacEditor, MacPlayer, WindowsPlayer, WindowsEditor, IPhonePlayer, Android, Linux };

// Paths in the system's form, in the form in which the game names its resources, and as web addresses.
namespace PathUtilities {

std::string FormOSPath(std::string_view path);
std::string FormEnginePath(std::string_view path);
std::string FormURL(std::string_view path);

// A rooted component replaces what came before. Empty for an empty list.
std::string CombinePath(const std::vector<std::string>& components);
std::string CombineOSPath(const std::vector<std::string>& components);
std::string CombineEnginePath(const std::vector<std::string>& components);
std::string CombineOSPathAsFullPath(const std::vector<std::string>& components);

std::string GetRootFolderName();  // of the folder that the assets lie in
std::string GetEditorProjectBaseDirectoryFullOsPath();
std::string ConvertEngineAssetPathToFullOsPath(std::string_view assetPath);
std::string ConvertFullOsPathToEngineAssetPath(std::string_view fullPath);

std::string GetPlatformFolderName();
std::string GetPlatformFolderName(Platform platform);

}  // namespace PathUtilities

}  // namespace Ostrel::Nembra::Utilities
