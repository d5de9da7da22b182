#pragma once
#include "engine/data/data_asset.h"
#include "engine/ui/sprite.h"
#include "framework/collections/ordered_map.h"
#include "game/names.h"

namespace Vantor::BattlePass {

// How each season looks.
struct BattlePassSeasonAssets {
  std::string Description;  // a text's key
  Ref<SceneObject> WelcomeTemplate;  // what announces it; carries a BattlePassIntroPopupContent
  Ref<Sprite> Background, FeaturedCharacter;
  static void Describe(TypeBuilder<BattlePassSeasonAssets>& type);
};

class BattlePassData final : public DataAsset {
 public:
  static void Describe(TypeBuilder<BattlePassData>& type);
  const BattlePassSeasonAssets* Find(const std::string& season) const;  // null without any: it is not shown

 private:
  OrderedMap<std::string, BattlePassSeasonAssets> IntroPopupDataDictionary_;
};

}  // namespace Vantor::BattlePass
