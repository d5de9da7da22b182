/*
 * Gives the names of gear types and rarities; the argument only selects the overload, and its
 * value is unused.
 */
#include "game/gear/gear_types.h"

namespace Vantor::GearSystem {

EnumNames<GearTypes> NamesOf(GearTypes) {
  using enum GearTypes;
  static constexpr std::pair<std::string_view, GearTypes> names[] = {
      {"Tool", Tool},   {"ArmAccesory", ArmAccesory}, {"LegAccesory", LegAccesory},
      {"Totem", Totem}, {"BackpackPet", BackpackPet}, {"CompanionPet", CompanionPet}};
  return names;
}

EnumNames<GearRarities> NamesOf(GearRarities) {
  using enum GearRarities;
  // GearHelper finds these names at the end of item ids, and FindRarityFromItemSets needs them
  // lowest first.
  static constexpr std::pair<std::string_view, GearRarities> names[] = {
      {"Common", Common}, {"Uncommon", Uncommon},   {"Rare", Rare},
      {"Epic", Epic},     {"Legendary", Legendary}, {"Mythical", Mythical}};
  return names;
}

}  // namespace Vantor::GearSystem
