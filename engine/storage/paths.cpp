#include "engine/storage/paths.h"

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstdlib>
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

bool IsOwn(const fs::path& folder) {
  struct stat found;
  return lstat(folder.c_str(), &found) == 0 && S_ISDIR(found.st_mode) && found.st_uid == geteuid() &&
         (found.st_mode & 077) == 0;
}

// Another user may have made a folder of that name, and could then read and change our files.
fs::path FindTemporaryFolder() {
  const fs::path usual = fs::temp_directory_path() / ("vantor-" + std::to_string(geteuid()));
  mkdir(usual.c_str(), 0700);
  if (IsOwn(usual)) return usual;
  std::string fresh = usual.string() + "-XXXXXX";
  if (!mkdtemp(fresh.data())) throw FileError("Cannot make a private folder beside " + usual.string());
  return fresh;
}

bool isTemporary = false;  // true when there is no home folder

// $XDG_DATA_HOME/vantor on a desktop, the program's own storage on a phone.
fs::path PlayersFolder() {
  // SDL takes an empty variable for a folder.
  if (const char* const set = std::getenv("XDG_DATA_HOME"); set && !*set) unsetenv("XDG_DATA_HOME");
  if (fs::path folder = Taken(SDL_GetPrefPath("", "vantor")); !folder.empty()) return folder;
  LogError("No home folder: progress is kept in the folder for temporary files");
  isTemporary = true;
  return FindTemporaryFolder();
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

bool DataFolderIsTemporary() { return isTemporary; }

void SetDataFolder(const fs::path& folder) {
  MakeFolder(folder);
  ChosenFolder() = fs::absolute(folder);
  isTemporary = false;
}

const fs::path& AssetsFolder() {
  static const fs::path folder = FindAssets();
  return folder;
}

}  // namespace engine
