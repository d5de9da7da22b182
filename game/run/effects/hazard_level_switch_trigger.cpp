/*
 * Passes the level set in data to the poison resistance of whatever enters the trigger. Nothing
 * happens when the collider's owner has no PerksComponent.
 */
#include "game/run/effects/hazard_level_switch_trigger.h"

#include "engine/physics/collider.h"
#include "game/runner/operations/perks_component.h"

namespace Vantor {

void HazardLevelSwitchTrigger::Describe(TypeBuilder<HazardLevelSwitchTrigger>& type) {
  type.Field("HazardLevel", &HazardLevelSwitchTrigger::HazardLevel_);
}

void HazardLevelSwitchTrigger::OnTriggerEnter(Collider& other) {
  const auto* const perks = other.Owner().Find<PerksComponent>();
  if (perks) perks->poisonResistance().UpdateHazardLevel(HazardLevel_);
}

}  // namespace Vantor
