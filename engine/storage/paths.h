#pragma once
#include <filesystem>

namespace engine {

// The folder for all files that the game writes. It exists.
const std::filesystem::path& DataFolder();
bool DataFolderIsTemporary();  // there is no home folder: the data may be gone after the device restarts

// Puts another folder in place of the player's own, before anything is read from it. FileError when it cannot be made.
void SetDataFolder(const std::filesystem::path& folder);

// The authored files: beside the program when it is installed, beside the sources during development.
const std::filesystem::path& AssetsFolder();

}  // namespace engine
