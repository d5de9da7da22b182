#pragma once
#include <optional>
#include <string_view>

#include "engine/data/data_asset.h"
#include "engine/ui/image.h"
#include "game/characters/characters_assets.h"
#include "game/gear/gear_settings.h"
#include "game/pets/pets_system_settings.h"
#include "game/rewards/kinds_of_gifts.h"
#include "services/backend/inventory_item.h"
#include "services/backend/rewards.h"

namespace Vantor {
class VNTWallet;
}

namespace Vantor::Rewards {

// In the order in which gifts are shown.
enum class RewardKind { Currency, Thing, Companion /* a pet or a runner */ };

// How anything that can be owned, earned or bought is shown.
struct RewardDisplayData {
  std::string Id{};  // of its row in the catalogue; empty where an item tells how it looks
  std::string Name, Description;  // in the player's language
  Ref<Sprite> Picture;
  Ref<Sprite> Whose;  // the runner whom shards are for
  std::optional<Colour> Paint, Metal;  // of a chest's wood, and of its bands and lock
  std::optional<GearSystem::GearRarities> Rarity;
  Ref<SceneObject> Body;  // of runners, pets and eggs; null for all else
  RewardKind Kind = RewardKind::Thing;
};

// The face of the runner whom it is for, beside its picture; nothing where it is for everybody.
void ShowWhose(engine::Image& face, const RewardDisplayData& reward);

class RewardsCatalog final : public DataAsset {
 public:
  static void Describe(TypeBuilder<RewardsCatalog>& type);
  static const RewardsCatalog& Instance();
  void OnLoad() override;

  // A currency, an item, a ware or a chest. What nobody knows is "something nice".
  RewardDisplayData Get(std::string_view id) const;
  Ref<engine::Sprite> HeapOf(std::string_view currency) const;  // how much of it looks
  RewardDisplayData Get(const services::ItemSet& set) const;  // "a pet", "gear"
  RewardDisplayData GetKindOf(const std::vector<services::AvailableRewards::Part>& oneOf) const;
  Colour ColourOf(const RewardDisplayData& reward) const;  // of its rarity
  bool IsCurrency(std::string_view id) const;

 private:
  // Something with a look of its own: a ware, a chest, an egg, or what is drawn only later.
  struct Look {
    std::string Id;  // of its texts, too
    Ref<engine::Sprite> Sprite;
    Ref<SceneObject> Body;
    std::optional<Colour> Paint, Metal;
    static void Describe(TypeBuilder<Look>& type);
  };
  RewardDisplayData Show(const Look& look) const;
  void Show(const services::IInventoryItem& item, RewardDisplayData& reward) const;
  template <class T>
  void StandIn(Ref<T>& table, std::string_view name);

  Ref<Pets::PetsSystemSettings> PetsSystemSettings_;
  Ref<Characters::CharactersAssets> CharactersAssets_;
  Ref<VNTWallet> Wallet_;
  Ref<GearSystem::GearSettings> GearSettings_;
  Look UnknownElement_, UnknownPet_, UnknownCharacter_, UnknownGear_, UnknownPerk_, DefaultChest_;
  std::vector<Look> Looks_;
  Colour PlainColour_;  // behind what has no rarity
  std::vector<Owned<DataAsset>> standIns_;  // empty tables for those that the file does not name
};

}  // namespace Vantor::Rewards
