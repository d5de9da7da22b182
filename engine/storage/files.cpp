#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include <fstream>
#include <sstream>
namespace engine {
std::filesystem::path AssetsFolder() { return "assets"; }
void SetDataFolder(std::filesystem::path) {}
std::optional<std::string> ReadText(const std::filesystem::path& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) return {};
  std::ostringstream text;
  text << file.rdbuf();
  return text.str();
}
}
