/*
 * Translates between hazards and damage tags, and finds the variables and the runner's meter that
 * belong to a hazard. A tag is the number of a bit in a 64-bit mask. Hearts stands for no hazard:
 * it is the answer when no tag matches, and it has no variables. No state is kept here.
 */
#include "game/runner/hurt/elemental_damage_helper.h"

#include "engine/errors/errors.h"
#include "engine/text/format.h"
#include "framework/values/global_game_values.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

// The order settles ties: tags with both Poison and Fire give Poison. Hearts is left out, as
// GetHazardTypeTag throws for it.
constexpr HazardTypes Hazards[] = {HazardTypes::Poison, HazardTypes::Ice, HazardTypes::Fire};

GameVariable<float>* Variable(const char* name, HazardTypes hazard, float unlessSet) {
  if (hazard == HazardTypes::Hearts) return nullptr;
  // The name is a pattern, so "{0}FillMultiplier" becomes "FireFillMultiplier" for Fire.
  return &GlobalGameValues::Get<float>(Format(name, NameOfEnum(hazard)), unlessSet);
}

}  // namespace

int ElementalDamageHelper::GetHazardTypeTag(HazardTypes hazardType) {
  switch (hazardType) {
    case HazardTypes::Poison: return DamageTags::PoisonTag;
    case HazardTypes::Ice: return DamageTags::IceTag;
    case HazardTypes::Fire: return DamageTags::FireTag;
    case HazardTypes::Hearts: break;
  }
  throw OutOfRange("No matching tag", "hazardType");
}

std::uint64_t ElementalDamageHelper::GetAnyHazardMask() {
  // Builds a passing Damage so that the mask is made in the same way as the tags of a real hit.
  return Damage(0, {DamageTags::PoisonTag, DamageTags::IceTag, DamageTags::FireTag, DamageTags::ElementalHazardTag})
      .MetaTags();
}

HazardTypes ElementalDamageHelper::GetHazardTypeFromTags(std::uint64_t tags) {
  for (const HazardTypes hazard : Hazards) {
    // The shift comes before the "and", so a tag of 5 tests bit 5.
    if (tags >> GetHazardTypeTag(hazard) & 1) return hazard;
  }
  return HazardTypes::Hearts;
}

HazardTypes ElementalDamageHelper::GetElement(const Damage& damage) {
  const auto* const run = Vantor::IRunnerGameLifetime::ActiveInstance();
  // The hazard of the land goes before any specific tag. Without a run the specific tags decide,
  // and if there are none the result is Hearts.
  if (run && damage.HasTag(DamageTags::ElementalHazardTag)) return run->CurrentPoisonType();
  return GetHazardTypeFromTags(damage.MetaTags());
}

GameVariable<float>* ElementalDamageHelper::GetBonusStacksBuffs(HazardTypes hazard) {
  // The 0 here and the 1 below are the values that leave a sum and a product unchanged.
  return Variable("Bonus{0}Stacks", hazard, 0);
}
GameVariable<float>* ElementalDamageHelper::GetGlobalFillSpeedMultiplierBuffs(HazardTypes hazard) {
  return Variable("{0}FillMultiplier", hazard, 1);
}
GameVariable<float>* ElementalDamageHelper::GetGlobalDrainSpeedMultiplierBuffs(HazardTypes hazard) {
  return Variable("{0}DrainMultiplier", hazard, 1);
}

const ElementalDamageTracker* ElementalDamageHelper::MeterOfRunner(HazardTypes hazard) {
  const auto* const runner = Vantor::IRunnerGameLifetime::ActiveInstancePawn();
  if (!runner) return nullptr;
  const auto& meters = runner->PawnHealth().Meters;
  const auto found = meters.find(hazard);
  // Points into the runner's own map, so it should be used at once and not kept.
  return found == meters.end() ? nullptr : &found->second;
}
float ElementalDamageHelper::GetFillSpeedMultiplier(HazardTypes hazard, PoisonObstacleType obstacle) {
  const ElementalDamageTracker* const meter = MeterOfRunner(hazard);
  // Also 0 when the runner has no meter for this hazard.
  return meter ? meter->FillSpeed(obstacle) : 0;
}
float ElementalDamageHelper::GetDrainSpeedMultiplier(HazardTypes hazard, PoisonObstacleType obstacle) {
  const ElementalDamageTracker* const meter = MeterOfRunner(hazard);
  return meter ? meter->DrainSpeed(obstacle) : 0;
}

}  // namespace Ostrel::Nembra::RunnerMode
