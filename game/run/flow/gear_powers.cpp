#include "game/run/flow/gear_powers.h"

#include "engine/log/log.h"
#include "game/account/player/vnt_player_data.h"
#include "game/gear/gear_helper.h"
#include "game/powers/powers_table.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

using GearSystem::GearHelper;

void ActivateGearPowers(RunnerPawnExtension& runner) {
  VNTPlayerData* const player = VNTPlayerData::Instance();
  const auto chosen = player ? player->GetCurrentRunnerInfo() : std::nullopt;
  const std::vector<ItemPtr> worn = chosen ? GearHelper::GetAllEquippedGear(*chosen) : std::vector<ItemPtr>();
  if (worn.empty()) return;
  if (!player->Wallet().WasteCurrencies({{std::string(GearHelper::GearEnergyCurrencyID), -1}})) return;
  for (const ItemPtr& gear : worn) {
    Log("[Gear] trying to activate gear instance '" + gear->Id() + "'");
    const PowersTableEntry* const row = GearHelper::GetGearPower(*gear);
    if (!row) continue;
    Log("Activating power '" + row->Name + "' for gear '" + gear->Name() + "'");
    runner.ActivePowers()->ActivatePower(Power::CreateFrom(*row));
  }
}

}  // namespace Vantor
