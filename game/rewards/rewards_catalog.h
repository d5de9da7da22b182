#pragma once
#include <optional>
#include <string_view>

#include "engine/data/data_asset.h"
#include "engine/ui/image.h"
#include "game/characters/characters_assets.h"
#include "game/gear/gear_settings.h"
#include "game/pets/pets_system_settings.h"
#include "game/rewards/kinds_of_rewards.h"
#include "services/backend/inventory_item.h"
#include "services/backend/rewards.h"

namespace Vantor {
class VNTWallet;
}

namespace Vantor::Rewards {

// Name, pictures and colours of anything that can be owned, earned or bought.
struct RewardDisplayData {
  std::string Id{};  // id of the catalogue's entry; empty if the look comes from an item
  std::string Name, Description;  // in the player's language
  Ref<Sprite> Picture;
  Ref<Sprite> RunnerFace;  // face of the runner for whom shards are
  std::optional<Colour> Paint, Metal;  // colours of a chest: its wood, and its bands and lock
  std::optional<GearSystem::GearRarities> Rarity;
  Ref<SceneObject> Body;  // for runners, pets and eggs; null for all others
  bool IsCurrency = false;
};

// Shows the face of the runner that the reward is for, or hides `face` if it is for no particular one.
void ShowRunnerFace(engine::Image& face, const RewardDisplayData& reward);

class RewardsCatalog final : public DataAsset {
 public:
  static void Describe(TypeBuilder<RewardsCatalog>& type);
  static const RewardsCatalog& Instance();
  void OnLoad() override;

  // For the id of a currency, item, ware or chest. Unknown ids give "something nice". An amount of 1 gives the name of
  // a single piece of a currency: "Gem", not "Gems".
  RewardDisplayData Get(std::string_view id, std::int64_t amount = 0) const;
  Ref<engine::Sprite> HeapOf(std::string_view currency) const;  // picture of a larger amount of the currency
  RewardDisplayData Get(const services::ItemSet& set) const;  // for an item that is drawn later: "a pet", "gear"
  RewardDisplayData GetKindOf(const std::vector<services::AvailableRewards::Part>& oneOf) const;
  Colour ColourOf(const RewardDisplayData& reward) const;  // of its rarity; Common's for things that have none
  Ref<engine::Sprite> RarityIconOf(const RewardDisplayData& reward) const;  // null without a rarity
  bool IsCurrency(std::string_view id) const;

 private:
  // Look of a ware, a chest, an egg, or a reward that is drawn later.
  struct Look {
    std::string Id;
    bool GuessLocalizationById = true;  // takes the texts of the keys <Id> and <Id>_Desc
    std::string LocalizedName, LocalizedDescription;  // keys of its own texts; empty: the guessed ones
    Ref<engine::Sprite> Sprite;
    Ref<SceneObject> Body;
    std::optional<Colour> Paint, Metal;
    static void Describe(TypeBuilder<Look>& type);
  };
  RewardDisplayData Show(const Look& look) const;
  static void TakeOwnTexts(RewardDisplayData& reward, const Look& look);
  void Show(const services::IInventoryItem& item, RewardDisplayData& reward) const;
  template <class T>
  void StandIn(Ref<T>& table, std::string_view name);

  Ref<Pets::PetsSystemSettings> PetsSystemSettings_;
  Ref<Characters::CharactersAssets> CharactersAssets_;
  Ref<VNTWallet> Wallet_;
  Ref<GearSystem::GearSettings> GearSettings_;
  Look UnknownElement_, UnknownPet_, UnknownCharacter_, UnknownGear_, DefaultChest_;
  std::vector<Look> Looks_;
  Colour PlainColour_;  // colour of currencies
  std::vector<Owned<DataAsset>> standIns_;  // empty tables that replace those missing in the file
};

}  // namespace Vantor::Rewards
