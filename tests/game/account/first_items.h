#pragma once
#include <map>
#include <nlohmann/json.hpp>
#include <string>

#include "engine/storage/files.h"
#include "engine/storage/replaced_assets.h"

namespace Vantor {

// New players get these items and no others, whatever assets/services/items.json gives them, so that a test knows all
// that lies in the bag. Call it before the first frame.
inline void BeginWith(const std::map<std::string, int>& items = {{"Gear_CoinBooster_Common", 3}}) {
  auto kinds = nlohmann::ordered_json::parse(*engine::ReadAsset("services/items.json"));
  for (auto& kind : kinds) {
    for (auto& item : kind["items"]) {
      const auto found = items.find(item["id"]);
      item["start"] = found == items.end() ? 0 : found->second;
    }
  }
  engine::ReplaceAsset("services/items.json", kinds.dump());
}

}  // namespace Vantor
