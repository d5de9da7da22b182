/*
 * Loads icons and keeps them in two maps, by asset address and by power id. LoadAll and ShowOn
 * both go through LoadSingle, which answers from the address map or fills it when the asset
 * arrives. Only LoadAll fills the id map.
 */
#include "game/perks/perk_ui_cache.h"

#include "framework/files/addressable_asset_loading_helper.h"
#include "game/perks/perks_deck.h"

namespace Vantor::Perks {

void PerkUICache::LoadAll(const PerksDeck& deck) {
  for (const auto& card : deck.GetAllPerks()) {
    const std::string& path = card->DisplayData.PerkIconImageAssetLocation;
    if (path.empty()) continue;
    // The id is captured by value and the cache fetched through Instance(), since the asset may
    // arrive after the deck or this cache is gone.
    LoadSingle(path, [id = card->PerkID](Sprite& icon) { Instance().PerkSpriteNumberLookup_.try_emplace(id, &icon); });
  }
}

Ref<Sprite> PerkUICache::GetSprite(const std::string& iconPath) const {
  const auto found = PerkSpriteCache_.find(iconPath);
  return found == PerkSpriteCache_.end() ? nullptr : found->second;
}
Ref<Sprite> PerkUICache::GetSprite(int powerNumericID) const {
  const auto found = PerkSpriteNumberLookup_.find(powerNumericID);
  return found == PerkSpriteNumberLookup_.end() ? nullptr : found->second;
}

void PerkUICache::ShowOn(Image& picture, const std::string& path) {
  // Begun before the check for an empty path, so that an empty path, too, outdates an icon still
  // loading for the image.
  const int request = picture.BeginRequest();
  if (path.empty()) return;
  LoadSingle(path, [request, picture = Ref(&picture)](Sprite& sprite) {
    if (picture && picture->LastRequest() == request) picture->SetSprite(&sprite);
  });
}

void PerkUICache::LoadSingle(const std::string& path, std::function<void(Sprite&)> callback) {
  if (const Ref<Sprite> known = GetSprite(path)) return callback(*known);
  AddressableAssetLoadingHelper::LoadAs<Sprite>(path, [=](Sprite& sprite) {
    Instance().PerkSpriteCache_.try_emplace(path, &sprite);
    callback(sprite);
  });
}

}  // namespace Vantor::Perks
