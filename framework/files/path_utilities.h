#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

enum class Platform { MacEditor, MacPlayer, WindowsPlayer, WindowsEditor, IPhonePlayer, Android, Linux };

// Converts paths between the system's form, the form in which the game names its assets, and web addresses.
namespace PathUtilities {

std::string FormOSPath(std::string_view path);
std::string FormEnginePath(std::string_view path);
std::string FormURL(std::string_view path);

// An absolute component replaces all before it. An empty list gives an empty path.
std::string CombinePath(const std::vector<std::string>& components);
std::string CombineOSPath(const std::vector<std::string>& components);
std::string CombineEnginePath(const std::vector<std::string>& components);
std::string CombineOSPathAsFullPath(const std::vector<std::string>& components);

std::string GetRootFolderName();  // the name of the folder that contains the assets
std::string GetEditorProjectBaseDirectoryFullOsPath();
std::string ConvertEngineAssetPathToFullOsPath(std::string_view assetPath);
std::string ConvertFullOsPathToEngineAssetPath(std::string_view fullPath);

std::string GetPlatformFolderName();
std::string GetPlatformFolderName(Platform platform);

}  // namespace PathUtilities

}  // namespace Ostrel::Nembra::Utilities
