/*
 * Makes the types of this folder known to the engine by name, through a specialization of
 * RegisterFolder for the folder's path.
 */
#include "engine/data/register.h"
#include "game/perks/choice/no_choice_ui.h"
#include "game/perks/choice/open_debug_perk_select_menu_button.h"
#include "game/perks/choice/perk_choice_filtered_perks_display.h"
#include "game/perks/choice/perk_choice_moment_conductor.h"
#include "game/perks/choice/perk_choice_ui_controller.h"

template <>
void engine::RegisterFolder<"game/perks/choice">() {
  using namespace Vantor::PerkChoice;
  // The names are plain strings, so renaming a class doesn't change the name it is registered
  // under.
  Register<NoChoiceUI>("NoChoiceUI");
  Register<OpenDebugPerkSelectMenuButton>("OpenDebugPerkSelectMenuButton");
  Register<PerkChoiceFilteredPerksDisplay>("PerkChoiceFilteredPerksDisplay");
  Register<PerkChoiceMomentConductor>("PerkChoiceMomentConductor");
  Register<PerkChoiceUIController>("PerkChoiceUIController");
  Register<PerkOptionWidget>("PerkOptionWidget");
  Register<PerkOptionWidgetLibrary>("PerkOptionWidgetLibrary");
}
