/*
 * Reads the backend's description of older gear and translates its texts into the game's own ids
 * and enums. The Describe methods register the JSON keys of nested records, from the response down
 * to the cost and skills of a single level. The conversion functions don't report errors: unknown
 * text gives -1 or a fixed fallback value.
 */
#include "samples/older/gear/gear_configuration.h"

#include "framework/json/map_value.h"

namespace Vantor::GearSystem {

void GearList::Describe(TypeBuilder<GearList>& type) { type.Field("allGearsUserHas", &GearList::allGearsUserHas); }
void GearRarityCost::Describe(TypeBuilder<GearRarityCost>& type) {
  type.Field("coins", &GearRarityCost::coins).Field("fragments", &GearRarityCost::fragments);
}
void GearRaritySkill::Describe(TypeBuilder<GearRaritySkill>& type) {
  type.Field("id", &GearRaritySkill::id)
      .Field("vectorId", &GearRaritySkill::vectorId)
      .Field("vectorValue", &GearRaritySkill::vectorValue);
}
void GearRarityLevel::Describe(TypeBuilder<GearRarityLevel>& type) {
  type.Field("costToUpgrade", &GearRarityLevel::costToUpgrade).Field("skills", &GearRarityLevel::skills);
}
void GearRarityLevels::Describe(TypeBuilder<GearRarityLevels>& type) {
  type.Field("levels", &GearRarityLevels::levels);
}
void GearConfiguration::Describe(TypeBuilder<GearConfiguration>& type) {
  type.Field("id", &GearConfiguration::id)
      .Field("rarities", &GearConfiguration::rarities)
      .Field("slot", &GearConfiguration::slot);
}
void AllGearConfigurationResponse::Describe(TypeBuilder<AllGearConfigurationResponse>& type) {
  type.Field("gear_rank_up", &AllGearConfigurationResponse::gear_rank_up)
      .Field("version", &AllGearConfigurationResponse::version);
}

// Searches the table from the start: "gear_fox" gives 10. A result of -1 can mean an unknown id or
// a listed one without a number, such as "gear_shield".
int FromNakamaIdToGearTableID(std::string_view id) {
  for (const auto& [name, number] : ENakamaIDItems)
    if (name == id) return number;
  return -1;
}

// A parent replaces the item's own id completely. With "gear_bat" as parent the result is 12
// whatever itemId is, and an unknown parent gives -1 without trying itemId.
int NakamaIdToGameId(std::string_view itemId, const Entries<std::string>& stringProperties) {
  const std::string* const parent = Lookup(stringProperties, "parentItem");
  return FromNakamaIdToGearTableID(parent ? *parent : itemId);
}

GearTypes StringToGearRarity(std::string_view text) {
  using enum GearTypes;
  constexpr GearTypes Types[] = {CompanionPet, BackpackPet, Tool, LegAccesory, ArmAccesory, Totem};
  // "3" gives index 2, which is Tool. The length must be checked as well, since "12" also sorts
  // between "1" and "6". Everything outside the range gives ArmAccesory, just as "5" does.
  return text.size() == 1 && text >= "1" && text <= "6" ? Types[text[0] - '1'] : ArmAccesory;
}

eGearTypeVector StringToGearTypeVector(std::string_view text) {
  return EnumFrom<eGearTypeVector>(text).value_or(eGearTypeVector::a);
}

// Compares exactly, so "Rare" with a capital gives Common.
GearRarities StringToGearRarities(std::string_view text) {
  using enum GearRarities;
  constexpr std::pair<std::string_view, GearRarities> Names[] = {
      {"uncommon", Uncommon}, {"rare", Rare}, {"epic", Epic}, {"legendary", Legendary}};
  for (const auto& [name, rarity] : Names)
    if (name == text) return rarity;
  return Common;
}

}  // namespace Vantor::GearSystem
