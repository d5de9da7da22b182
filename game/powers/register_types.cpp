#include "engine/data/register.h"
#include "game/powers/powers_table.h"

template <>
void engine::RegisterFolder<"game/powers">() {
  using namespace Ostrel::Nembra::RunnerMode;
  Register<PowersTable>("PowersTable");
  Register<PowersVFXCatalogAsset>("PowersVFXCatalogAsset");
  AtReset(MetaPowerModifiers::ResetMultipliers);
}
