#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "framework/collections/ordered_map.h"
#include "samples/older/gear/gear_table.h"
#include "services/backend/entries.h"

// What a backend tells about older gear, as JSON. `FromJson` reads the records; their fields are the JSON's keys.
namespace Vantor::GearSystem {

struct GearList {
  std::vector<Gear> allGearsUserHas;
  static void Describe(TypeBuilder<GearList>& type);
};
struct GearRarityCost {
  int coins = 0, fragments = 0;
  static void Describe(TypeBuilder<GearRarityCost>& type);
};
struct GearRaritySkill {
  std::string id, vectorId;
  float vectorValue = 0;
  static void Describe(TypeBuilder<GearRaritySkill>& type);
};
struct GearRarityLevel {
  GearRarityCost costToUpgrade;
  OrderedMap<std::string, GearRaritySkill> skills;
  static void Describe(TypeBuilder<GearRarityLevel>& type);
};
struct GearRarityLevels {
  OrderedMap<int, GearRarityLevel> levels;  // by level
  static void Describe(TypeBuilder<GearRarityLevels>& type);
};
struct GearConfiguration {
  std::string id;
  OrderedMap<std::string, GearRarityLevels> rarities;  // by the rarity's name
  int slot = 0;
  static void Describe(TypeBuilder<GearConfiguration>& type);
};
struct AllGearConfigurationResponse {
  OrderedMap<std::string, GearConfiguration> gear_rank_up;  // by the gear's id
  int version = -1;
  static void Describe(TypeBuilder<AllGearConfigurationResponse>& type);
};

// The backend's ids of older gear, with the ids that the GearTable has for them. -1: it has none.
inline constexpr std::pair<std::string_view, int> ENakamaIDItems[] = {
    {"gear_elderBoots", 1},    {"gear_toucan", 2},         {"gear_pablo", 4},
    {"gear_shield", -1},       {"gear_compass", 6},        {"gear_hazardBoots", 7},
    {"gear_combatBoots", 8},   {"gear_fox", 10},           {"gear_racoon", 11},
    {"gear_bat", 12},          {"gear_eagle", 13},         {"gear_wings", 14},
    {"gear_undeadTotem", -1},  {"gear_ghostTotem", 16},    {"gear_resistanceTotem", -1},
    {"gear_shoulderPad", 17},  {"gear_whip", 18},          {"gear_gasMask", 19},
    {"gear_laneCover", -1},    {"gear_prototype_pet", 20}, {"gear_damageBoots", 21},
    {"gear_cooldownBoots", 22}};
int FromNakamaIdToGearTableID(std::string_view id);  // -1 for unknown ids
// The same for an item that may stand for another one, which its property "parentItem" names.
int NakamaIdToGameId(std::string_view itemId, const Entries<std::string>& stringProperties);

GearTypes StringToGearRarity(std::string_view text);  // from a number, in the backend's own order
eGearTypeVector StringToGearTypeVector(std::string_view text);
GearRarities StringToGearRarities(std::string_view text);  // from a name in small letters; Common for unknown ones

}  // namespace Vantor::GearSystem
