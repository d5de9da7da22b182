#pragma once
#include <functional>
#include <map>
#include <string>

#include "engine/ui/image.h"
#include "framework/objects/singleton.h"
#include "game/names.h"

namespace Vantor::Perks {

class PerksDeck;

// Caches the icons of perks. Cached icons are set at once, so that lists don't flicker when they are refilled.
class PerkUICache final : public Singleton<PerkUICache> {
 public:
  static void ResetSingleton() { DropInstance(); }  // called for each new deck, whose perks may have other icons
  void LoadAll(const PerksDeck& deck);  // preloads the icons of all cards in the deck
  // Null until the icon has loaded.
  Ref<Sprite> GetSprite(const std::string& iconPath) const;
  Ref<Sprite> GetSprite(int powerNumericID) const;  // only for perks of the deck
  // Sets the icon when it has loaded, unless the image was given another one in the meantime. Ignores an empty path.
  void ShowOn(Image& picture, const std::string& path);

 private:
  // The callback is not called if loading fails.
  void LoadSingle(const std::string& path, std::function<void(Sprite&)> callback);
  std::map<std::string, Ref<Sprite>> PerkSpriteCache_;  // by asset address
  std::map<int, Ref<Sprite>> PerkSpriteNumberLookup_;  // by power id
};

}  // namespace Vantor::Perks
