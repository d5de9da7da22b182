#pragma once
#include <filesystem>
namespace engine {
std::filesystem::path AssetsFolder();
void SetDataFolder(std::filesystem::path folder);
}
