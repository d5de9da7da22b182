#pragma once
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/ui/sprite.h"
#include "game/gear/gear_types.h"

namespace Vantor::GearSystem {

// The colours, frames and highest levels of rarities, and which rarities are in use.
class GearSettings final : public DataAsset {
 public:
  enum class CurrentGearRarities {
    None = 0,
    Common = 1,
    Uncommon = 2,
    Rare = 4,
    Epic = 8,
    Legendary = 16,
    Mythical = 32
  };
  friend void AreFlags(CurrentGearRarities);
  struct GearRarityFrameImage {
    GearRarities Rarity = GearRarities::Common;
    // Colours of a card: disc, background and band.
    Colour KeyColor{0, 0, 0, 0}, ArtColor{0, 0, 0, 0}, BandColor{0, 0, 0, 0};
    Ref<Sprite> KeySprite;  // stands for the rarity itself, as in the odds of a chest
    Ref<Sprite> BackgroundSprite;

    static void Describe(TypeBuilder<GearRarityFrameImage>& type);
  };
  static void Describe(TypeBuilder<GearSettings>& type);

  GearRarityFrameImage FindRarityDetails(GearRarities rarity) const;  // returns an empty one if missing

  CurrentGearRarities CustomGearRarities() const { return CustomGearRarities_; }
  const std::vector<GearRarityFrameImage>& RaritiesFrames() const { return RaritiesFrames_; }
  int MaxLevelForCommon() const { return MaxLevelForCommon_; }
  int MaxLevelForRare() const { return MaxLevelForRare_; }
  int MaxLevelForEpic() const { return MaxLevelForEpic_; }
  static CurrentGearRarities RarityToCustomTariry(GearRarities rarity);  // its flag; Common for unknown rarities
  bool IsInUse(GearRarities rarity) const {
    return CustomGearRarities_ == CurrentGearRarities::None ||
           int(CustomGearRarities_) & int(RarityToCustomTariry(rarity));
  }
  // The next or previous rarity in use; at the end of the list the rarity itself.
  bool HasNextRarity(GearRarities rarity) const { return GetNextRarity(rarity) != rarity; }
  GearRarities GetNextRarity(GearRarities rarity) const { return Step(rarity, 1); }
  bool HasPrevRarity(GearRarities rarity) const { return GetPrevRarity(rarity) != rarity; }
  GearRarities GetPrevRarity(GearRarities rarity) const { return Step(rarity, -1); }

 private:
  GearRarities Step(GearRarities rarity, int direction) const;

  CurrentGearRarities CustomGearRarities_ = CurrentGearRarities::None;  // flags of the rarities in use; None means all
  std::vector<GearRarityFrameImage> RaritiesFrames_;
  // Highest levels of older gear and of pets' projectiles. The other rarities have no levels.
  int MaxLevelForCommon_ = 0, MaxLevelForRare_ = 0, MaxLevelForEpic_ = 0;
};
EnumNames<GearSettings::CurrentGearRarities> NamesOf(GearSettings::CurrentGearRarities);

}  // namespace Vantor::GearSystem
