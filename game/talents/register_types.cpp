/*
 * Registers the two data assets of the talents, table and settings, under their class names.
 */
#include "engine/data/register.h"
#include "game/talents/talent_tree_table.h"
#include "game/talents/talent_upgrades_settings.h"

template <>
void engine::RegisterFolder<"game/talents">() {
  Register<Vantor::TalentUpgrades::TalentTreeTable>("TalentTreeTable");
  Register<Vantor::TalentUpgrades::TalentUpgradesSettings>("TalentUpgradesSettings");
}
