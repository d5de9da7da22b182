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
