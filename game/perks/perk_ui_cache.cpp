#include "game/perks/perk_ui_cache.h"

#include "framework/files/addressable_asset_loading_helper.h"
#include "game/perks/perks_deck.h"

namespace Vantor::Perks {

void PerkUICache::LoadAll(const PerksDeck& deck) {
  for (const auto& card : deck.GetAllPerks()) {
    if (!card->DisplayData.PerkIconImageAssetLocation.empty()) {
      LoadSingle(card->DisplayData.PerkIconImageAssetLocation, [](Sprite&) {});
    }
  }
}

void PerkUICache::ShowOn(Image& picture, const std::string& path) {
  const int request = picture.BeginRequest();
  if (path.empty()) return;
  LoadSingle(path, [request, picture = Ref(&picture)](Sprite& sprite) {
    if (picture && picture->LastRequest() == request) picture->SetSprite(&sprite);
  });
}

void PerkUICache::LoadSingle(const std::string& path, std::function<void(Sprite&)> callback) {
  if (const auto known = PerkSpriteCache_.find(path); known != PerkSpriteCache_.end()) return callback(*known->second);
  AddressableAssetLoadingHelper::LoadAs<Sprite>(path, [=](Sprite& sprite) {
    Instance().PerkSpriteCache_.try_emplace(path, &sprite);
    callback(sprite);
  });
}

}  // namespace Vantor::Perks
