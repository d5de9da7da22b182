#pragma once
#include "framework/values/game_variable.h"
#include "game/damage/damage.h"
#include "game/damage/hazard_types.h"

namespace Ostrel::Nembra::RunnerMode {

class ElementalDamageTracker;

// Finds out to which hazard a hit belongs, and what perks do to the hazard's meter.
struct ElementalDamageHelper {
  static int GetHazardTypeTag(HazardTypes hazardType);  // throws for Hearts
  static std::uint64_t GetAnyHazardMask();  // the damage tags of all hazards, and ElementalHazardTag
  static HazardTypes GetHazardTypeFromTags(std::uint64_t tags);  // the first hazard among the tags, or Hearts
  static HazardTypes GetElement(const Damage& damage);  // ElementalHazardTag stands for the hazard of the land

  // The variables by which perks change the hazard's meter; null for Hearts.
  static GameVariable<float>* GetBonusStacksBuffs(HazardTypes hazard);
  static GameVariable<float>* GetGlobalFillSpeedMultiplierBuffs(HazardTypes hazard);
  static GameVariable<float>* GetGlobalDrainSpeedMultiplierBuffs(HazardTypes hazard);
  // Speeds of the active runner's meter, in stacks a second; 0 without a runner.
  static float GetFillSpeedMultiplier(HazardTypes hazard, PoisonObstacleType obstacle);
  static float GetDrainSpeedMultiplier(HazardTypes hazard, PoisonObstacleType obstacle);

 private:
  static const ElementalDamageTracker* MeterOfRunner(HazardTypes hazard);  // null if there is none
};

}  // namespace Ostrel::Nembra::RunnerMode
