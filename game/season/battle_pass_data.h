#pragma once
#include "engine/data/data_asset.h"
#include "engine/ui/sprite.h"
#include "framework/collections/ordered_map.h"
#include "game/names.h"

namespace Vantor::BattlePass {

// Texts and pictures of each season.
struct BattlePassSeasonAssets {
  std::string Description;  // text key
  Ref<SceneObject> WelcomeTemplate;  // announces the season; carries a BattlePassIntroPopupContent
  Ref<Sprite> Background, FeaturedCharacter;
  Ref<Sprite> Decoration, DecorationVFX, FeaturedCharacterVFX;  // more pictures for the offer; may be null
  bool ReplaceWithKeyArt = false;  // the offer shows KeyArtTemplate instead of the pictures
  Ref<SceneObject> KeyArtTemplate;
  static void Describe(TypeBuilder<BattlePassSeasonAssets>& type);
};

class BattlePassData final : public DataAsset {
 public:
  static void Describe(TypeBuilder<BattlePassData>& type);
  // Null if the season has no entry; it is not shown then.
  const BattlePassSeasonAssets* Find(const std::string& season) const;

 private:
  OrderedMap<std::string, BattlePassSeasonAssets> IntroPopupDataDictionary_;
};

}  // namespace Vantor::BattlePass
