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

// A perk that the player gets for a video.
struct PerkForVideo {
  static std::optional<PerkForVideo> Find(std::string_view perkID);  // nothing if the perk is unknown

  std::shared_ptr<Power> PerkPower;
  ItemPtr Perk;
};

// Draws a perk from the group named by the place's "perkGroup". Nothing if there is no such group.
std::optional<PerkForVideo> RollPerkForVideo(const Ads::RewardedConfig& place);

}  // namespace Vantor
