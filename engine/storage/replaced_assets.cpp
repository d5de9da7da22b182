/*
 * Keeps contents that stand in for authored files in one map, which the functions here touch only
 * under its mutex. Lookups and the list of names give out copies, so a result stays valid when
 * another thread replaces or clears the contents.
 */
#include "engine/storage/replaced_assets.h"

#include <map>
#include <mutex>

namespace engine {

namespace {
struct ReplacedAssets {
  std::mutex Mutex;  // services read assets on threads of their own
  std::map<std::string, std::string, std::less<>> Contents;  // by name
};
}  // namespace

static ReplacedAssets& Replaced() {
  // Made at the first call, which the language guards against threads that arrive together.
  static ReplacedAssets replaced;
  return replaced;
}

void ReplaceAsset(const std::string& name, std::string content) {
  const std::lock_guard lock(Replaced().Mutex);
  Replaced().Contents[name] = std::move(content);
}

std::optional<std::string> FindReplacedAsset(std::string_view name) {
  const std::lock_guard lock(Replaced().Mutex);
  const auto found = Replaced().Contents.find(name);
  return found == Replaced().Contents.end() ? std::nullopt : std::optional(found->second);
}

std::vector<std::string> NamesOfReplacedAssets() {
  const std::lock_guard lock(Replaced().Mutex);
  std::vector<std::string> names;
  for (const auto& [name, content] : Replaced().Contents) names.push_back(name);
  return names;
}

void ForgetReplacedAssets() {
  const std::lock_guard lock(Replaced().Mutex);
  Replaced().Contents.clear();
}

}  // namespace engine
