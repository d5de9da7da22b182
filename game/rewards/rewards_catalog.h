#pragma once
#include <optional>
#include <string_view>

#include "engine/data/data_asset.h"
#include "engine/ui/sprite.h"
#include "game/gear/gear_types.h"
#include "game/names.h"
#include "services/backend/rewards.h"

namespace Vantor::Rewards {

// How anything that can be owned, earned or bought is shown.
struct RewardDisplayData {
  std::string Name, Description;  // in the player's language
  Ref<Sprite> Picture;
  std::optional<GearSystem::GearRarities> Rarity;
  Ref<SceneObject> Body;  // of runners and pets; null for things
};

class RewardsCatalog final : public DataAsset {
 public:
  static void Describe(TypeBuilder<RewardsCatalog>& type);
  static const RewardsCatalog& Instance();

  RewardDisplayData Get(
      std::string_view id) const;  // currency, item, ware, chest; what nobody knows is "something nice"
  RewardDisplayData Get(const services::ItemSet& set) const;  // "a pet", "gear"
  RewardDisplayData GetKindOf(const std::vector<services::AvailableRewards::Part>& oneOf) const;
};

bool IsItAChest(std::string_view rewardId, const services::AvailableRewards& rewards);
bool ContainsOnlyGuaranteedCurrencies(const services::AvailableRewards& rewards);
bool OnlyContainsPets(const services::AvailableRewards& rewards);  // an egg

}  // namespace Vantor::Rewards
