#include "engine/data/register.h"
#include "game/talents/talent_tree_table.h"

template <>
void engine::RegisterFolder<"game/talents">() {
  Register<Vantor::TalentUpgrades::TalentTreeTable>("TalentTreeTable");
}
