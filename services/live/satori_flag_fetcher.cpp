// Stand-in: the flags are those that come with the game.
#include "services/live/satori_flag_fetcher.h"

#include <nlohmann/json.hpp>

#include "engine/storage/files.h"
#include "engine/storage/paths.h"

namespace services {

using Json = nlohmann::ordered_json;

engine::Task<std::optional<std::string>> SatoriFlagFetcher::GetFlag(std::string flagName, bool) {
  const auto folder = engine::AssetsFolder() / "services";
  if (flagName == "RavAdod-Powers") co_return engine::ReadFile(folder / "powers.json");
  const Json flags = Json::parse(engine::ReadFile(folder / "flags.json").value_or("{}"));
  const auto found = flags.find(flagName);
  if (found == flags.end()) co_return std::nullopt;
  co_return found->is_string() ? found->get<std::string>() : found->dump();
}

}  // namespace services
