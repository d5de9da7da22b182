#pragma once
#include "engine/data/describe.h"
#include "game/names.h"

namespace Vantor::GearSystem {

// Where on the body gear is seen. A runner may wear several pieces of one type.
enum class GearTypes { Tool, ArmAccesory, LegAccesory, Totem, BackpackPet, CompanionPet };
EnumNames<GearTypes> NamesOf(GearTypes);

// Rarities of gear and pets, lowest first. Item ids, item sets and localization keys contain these names.
enum class GearRarities { Common, Uncommon, Rare, Epic, Legendary, Mythical };
EnumNames<GearRarities> NamesOf(GearRarities);

}  // namespace Vantor::GearSystem
