#include "engine/storage/paths.h"

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>
#include <stdlib.h>
#include <sys/stat.h>
#include <unistd.h>

#include <memory>

#include "engine/log/log.h"
#include "engine/storage/files.h"

namespace engine {

namespace {

namespace fs = std::filesystem;

fs::path Taken(char* text) {
  const std::unique_ptr<char, decltype(&SDL_free)> owned(text, &SDL_free);
  return text ? fs::path(text) : fs::path();
}

// Everybody may make folders there: one that somebody else has made, or can look into, is not for a player's secrets.
const fs::path& TemporaryFolder() {
  static const fs::path folder = [] {
    fs::path own = fs::temp_directory_path() / ("vantor-" + std::to_string(::getuid()));
    struct stat found {};
    ::mkdir(own.c_str(), 0700);
    if (::lstat(own.c_str(), &found) == 0 && S_ISDIR(found.st_mode) && found.st_uid == ::getuid() &&
        (found.st_mode & 0077) == 0)
      return own;
    std::string made = own.string() + "-XXXXXX";
    return ::mkdtemp(made.data()) ? fs::path(made) : own;  // else there is none, and the start says so
  }();
  return folder;
}

// $XDG_DATA_HOME/vantor on a desktop, the program's own storage on a phone.
fs::path PlayersFolder() {
  if (fs::path folder = Taken(SDL_GetPrefPath("", "vantor")); !folder.empty()) return folder;
  LogError("No home folder: progress is kept in the folder for temporary files");
  return TemporaryFolder();
}

fs::path& ChosenFolder() {
  static fs::path folder;
  return folder;
}

fs::path FindAssets() {
  const fs::path program = Taken(SDL_GetBasePath());
  // Development builds lie some folders below the sources.
  for (fs::path folder = program; folder.has_relative_path(); folder = folder.parent_path()) {
    if (fs::is_directory(folder / "assets")) return folder / "assets";
  }
  return program / "assets";
}

}  // namespace

const fs::path& DataFolder() {
  fs::path& folder = ChosenFolder();
  if (folder.empty()) folder = PlayersFolder();
  return folder;
}

bool DataFolderIsTemporary() { return DataFolder() == TemporaryFolder(); }

void SetDataFolder(const fs::path& folder) {
  MakeFolder(folder);
  ChosenFolder() = fs::absolute(folder);
}

const fs::path& AssetsFolder() {
  static const fs::path folder = FindAssets();
  return folder;
}

}  // namespace engine
