/*
 * Registers the gear views, their panels and the merge settings for this folder, each under its
 * class name without the namespace.
 */
#include "engine/data/register.h"
#include "game/gear/screens/gear_energy_mark.h"
#include "game/gear/screens/gear_energy_refill_prompt_view.h"
#include "game/gear/screens/legacy_gear_merge_settings.h"
#include "game/gear/screens/ui_view_gear.h"
#include "game/gear/screens/ui_view_gear_stats.h"

template <>
void engine::RegisterFolder<"game/gear/screens">() {
  using namespace Vantor::UI;
  Register<UI_ViewGear>("UI_ViewGear");
  Register<UIViewGearStats>("UIViewGearStats");
  Register<LargeGearInfoPanel>("LargeGearInfoPanel");
  Register<GearMergePanel>("GearMergePanel");
  // This type lives in GearSystem, which is not opened here, so it is written in full.
  Register<Vantor::GearSystem::LegacyGearMergeSettings>("LegacyGearMergeSettings");
  Register<GearEnergyMark>("GearEnergyMark");
  Register<GearEnergyRefillPromptView>("GearEnergyRefillPromptView");
}
