/*
 * Registers the talent screen, its popup and their two widgets, each under its own class name as
 * text.
 */
#include "engine/data/register.h"
#include "game/talents/screens/talent_tree.h"

template <>
void engine::RegisterFolder<"game/talents/screens">() {
  using namespace Vantor::TalentUpgrades;
  Register<TalentPopUp>("TalentPopUp");
  Register<TalentTierWidget>("TalentTierWidget");
  Register<TalentTreeController>("TalentTreeController");
  Register<TalentWidgetBase>("TalentWidgetBase");
}
