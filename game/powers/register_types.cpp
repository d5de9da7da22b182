/*
 * Makes the table, the catalog and EditorPowerNames known to data files, and hooks
 * ResetMultipliers to the reset.
 */
#include "engine/data/register.h"
#include "game/powers/editor_power_names.h"
#include "game/powers/powers_table.h"

template <>
void engine::RegisterFolder<"game/powers">() {
  using namespace Ostrel::Nembra::RunnerMode;
  Register<EditorPowerNames>("EditorPowerNames");
  Register<PowersTable>("PowersTable");
  Register<PowersVFXCatalogAsset>("PowersVFXCatalogAsset");
  AtReset(MetaPowerModifiers::ResetMultipliers);
}
