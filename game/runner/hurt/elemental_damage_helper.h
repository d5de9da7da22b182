#pragma once
#include "game/damage/damage.h"
#include "game/damage/hazard_types.h"

namespace Ostrel::Nembra::RunnerMode {

// Which hazard a hit is of.
struct ElementalDamageHelper {
  static int GetHazardTypeTag(HazardTypes hazardType);  // throws for Hearts
  static std::uint64_t GetAnyHazardMask();  // of damage tags: each hazard's, and ElementalHazardTag
  static HazardTypes GetHazardTypeFromTags(std::uint64_t tags);  // the first; Hearts when there is none
  static HazardTypes GetElement(const Damage& damage);  // ElementalHazardTag stands for the hazard of the land
};

}  // namespace Ostrel::Nembra::RunnerMode
