#pragma once
#include "engine/data/describe.h"
#include "game/names.h"

namespace Vantor::GearSystem {

// Where a piece is worn, one at each place.
enum class GearTypes { Tool, ArmAccesory, LegAccesory, Totem, BackpackPet, CompanionPet };
EnumNames<GearTypes> NamesOf(GearTypes);

// Of gear and pets, from the lowest up. Ids, item sets and texts say it by these names.
enum class GearRarities { Common, Uncommon, Rare, Epic, Legendary, Mythical };
EnumNames<GearRarities> NamesOf(GearRarities);

}  // namespace Vantor::GearSystem
