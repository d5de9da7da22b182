/*
 * Finds the look of a rarity and steps between the rarities in use. GearRarities counts 0, 1, 2
 * while CurrentGearRarities has one bit for each, so RarityToCustomTariry converts from one to the
 * other for IsInUse, which Step asks about each candidate.
 */
#include "game/gear/gear_settings.h"

#include <algorithm>

namespace Vantor::GearSystem {

EnumNames<GearSettings::CurrentGearRarities> NamesOf(GearSettings::CurrentGearRarities) {
  using enum GearSettings::CurrentGearRarities;
  static constexpr std::pair<std::string_view, GearSettings::CurrentGearRarities> names[] = {
      {"None", None}, {"Common", Common},       {"Uncommon", Uncommon}, {"Rare", Rare},
      {"Epic", Epic}, {"Legendary", Legendary}, {"Mythical", Mythical}};
  return names;
}

void GearSettings::GearRarityFrameImage::Describe(TypeBuilder<GearRarityFrameImage>& type) {
  type.Field("Rarity", &GearRarityFrameImage::Rarity)
      .Field("KeyColor", &GearRarityFrameImage::KeyColor)
      .Field("ArtColor", &GearRarityFrameImage::ArtColor)
      .Field("BandColor", &GearRarityFrameImage::BandColor)
      .Field("KeySprite", &GearRarityFrameImage::KeySprite)
      .Field("BackgroundSprite", &GearRarityFrameImage::BackgroundSprite);
}

void GearSettings::Describe(TypeBuilder<GearSettings>& type) {
  type.Field("CustomGearRarities", &GearSettings::CustomGearRarities_)
      .Field("RaritiesFrames", &GearSettings::RaritiesFrames_)
      .Field("MaxLevelForCommon", &GearSettings::MaxLevelForCommon_)
      .Field("MaxLevelForRare", &GearSettings::MaxLevelForRare_)
      .Field("MaxLevelForEpic", &GearSettings::MaxLevelForEpic_);
}

GearSettings::GearRarityFrameImage GearSettings::FindRarityDetails(GearRarities rarity) const {
  // The first entry wins if a rarity is listed twice. The empty result has transparent colours and
  // no sprites.
  const auto found = std::ranges::find(RaritiesFrames_, rarity, &GearRarityFrameImage::Rarity);
  return found == RaritiesFrames_.end() ? GearRarityFrameImage() : *found;
}

GearSettings::CurrentGearRarities GearSettings::RarityToCustomTariry(GearRarities rarity) {
  const bool isKnown = rarity >= GearRarities::Common && rarity <= GearRarities::Mythical;
  // Epic is 3, and 1 << 3 is 8, its flag. The two enums must keep the same order.
  return isKnown ? CurrentGearRarities(1 << int(rarity)) : CurrentGearRarities::Common;
}

GearRarities GearSettings::Step(GearRarities rarity, int direction) const {
  // direction has to be 1 or -1, as 0 could loop forever. With flags 9, Common and Epic, a step up
  // from Common passes 1 and 2 and returns 3; a step up from Epic finds nothing and returns Epic.
  for (int i = int(rarity) + direction; i >= int(GearRarities::Common) && i <= int(GearRarities::Mythical);
       i += direction) {
    if (IsInUse(GearRarities(i))) return GearRarities(i);
  }
  return rarity;
}

}  // namespace Vantor::GearSystem
