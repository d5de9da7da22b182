#pragma once
#include <memory>
#include <optional>

#include "game/names.h"
#include "game/powers/power.h"
#include "services/backend/inventory_system.h"

namespace Vantor {

namespace Ads {
struct RewardedConfig;
}

// A perk that comes with a video.
struct PerkForVideo {
  static std::optional<PerkForVideo> Find(std::string_view perkID);  // nothing when nobody knows it

  std::shared_ptr<Power> PerkPower;
  ItemPtr Perk;
};

// Drawn from the "perkGroup" of that place. Each draw may give another one; nothing when there is no such group.
std::optional<PerkForVideo> RollPerkForVideo(const Ads::RewardedConfig& place);

}  // namespace Vantor
