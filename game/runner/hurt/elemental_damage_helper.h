#pragma once
#include "game/damage/damage.h"
#include "game/damage/hazard_types.h"

namespace Ostrel::Nembra::RunnerMode {

// Finds out to which hazard a hit belongs.
struct ElementalDamageHelper {
  static int GetHazardTypeTag(HazardTypes hazardType);  // throws for Hearts
  static std::uint64_t GetAnyHazardMask();  // the damage tags of all hazards, and ElementalHazardTag
  static HazardTypes GetHazardTypeFromTags(std::uint64_t tags);  // the first hazard among the tags, or Hearts
  static HazardTypes GetElement(const Damage& damage);  // ElementalHazardTag stands for the hazard of the land
};

}  // namespace Ostrel::Nembra::RunnerMode
