#include "game/runner/hurt/elemental_damage_helper.h"

#include "engine/errors/errors.h"
#include "game/runner/run/i_runner_game_lifetime.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

constexpr HazardTypes Hazards[] = {HazardTypes::Poison, HazardTypes::Ice, HazardTypes::Fire};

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
  return Damage(0, {DamageTags::PoisonTag, DamageTags::IceTag, DamageTags::FireTag, DamageTags::ElementalHazardTag})
      .MetaTags();
}

HazardTypes ElementalDamageHelper::GetHazardTypeFromTags(std::uint64_t tags) {
  for (const HazardTypes hazard : Hazards) {
    if (tags >> GetHazardTypeTag(hazard) & 1) return hazard;
  }
  return HazardTypes::Hearts;
}

HazardTypes ElementalDamageHelper::GetElement(const Damage& damage) {
  const auto* const run = Vantor::IRunnerGameLifetime::ActiveInstance();
  if (run && damage.HasTag(DamageTags::ElementalHazardTag)) return run->CurrentPoisonType();
  return GetHazardTypeFromTags(damage.MetaTags());
}

}  // namespace Ostrel::Nembra::RunnerMode
