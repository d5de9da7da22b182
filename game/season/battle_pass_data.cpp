/*
 * Names the fields of the season assets for the type system and looks up the assets of one season
 * by its id. The list of former seasons uses the lookup as a filter and leaves out seasons without
 * an entry.
 */
#include "game/season/battle_pass_data.h"

#include "engine/log/log.h"
#include "engine/objects/scene_object.h"
#include "framework/json/map_value.h"

namespace Vantor::BattlePass {

void BattlePassSeasonAssets::Describe(TypeBuilder<BattlePassSeasonAssets>& type) {
  type.Field("Description", &BattlePassSeasonAssets::Description)
      .Field("WelcomeTemplate", &BattlePassSeasonAssets::WelcomeTemplate)
      .Field("Background", &BattlePassSeasonAssets::Background)
      .Field("FeaturedCharacter", &BattlePassSeasonAssets::FeaturedCharacter)
      .Field("Decoration", &BattlePassSeasonAssets::Decoration)
      .Field("DecorationVFX", &BattlePassSeasonAssets::DecorationVFX)
      .Field("FeaturedCharacterVFX", &BattlePassSeasonAssets::FeaturedCharacterVFX)
      .Field("ReplaceWithKeyArt", &BattlePassSeasonAssets::ReplaceWithKeyArt)
      .Field("KeyArtTemplate", &BattlePassSeasonAssets::KeyArtTemplate);
}
void BattlePassData::Describe(TypeBuilder<BattlePassData>& type) {
  type.Field("IntroPopupDataDictionary", &BattlePassData::IntroPopupDataDictionary_);
}
const BattlePassSeasonAssets* BattlePassData::Find(const std::string& season) const {
  // The result points into the dictionary of this asset, so it must not be kept longer than the
  // asset. Each failed lookup logs an error again.
  const BattlePassSeasonAssets* const found = IntroPopupDataDictionary_.Find(season);
  if (!found) LogError("No battle pass data found for id: " + season);
  return found;
}

}  // namespace Vantor::BattlePass
