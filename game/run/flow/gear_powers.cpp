/*
 * Pays one unit of gear energy and then gives the runner an active power for each equipped piece
 * whose power is found in the table.
 */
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
  // Each run takes one energy, also while the runner wears nothing.
  if (!player || !player->Wallet().WasteCurrencies({{std::string(GearHelper::GearEnergyCurrencyID), -1}})) return;
  // The energy is already paid here, so a player without a current runner does not get it back.
  const auto chosen = player->GetCurrentRunnerInfo();
  if (!chosen) return;
  for (const ItemPtr& gear : GearHelper::GetAllEquippedGear(*chosen)) {
    try {
      Log("[Gear] trying to activate gear instance '" + gear->Id() + "'");
      const PowersTableEntry* const row = GearHelper::GetGearPower(*gear);
      if (!row) continue;
      Log("Activating power '" + row->Name + "' for gear '" + gear->Name() + "'");
      // Each piece makes a power of its own, so two pieces with the same row activate it twice.
      runner.ActivePowers()->ActivatePower(Power::CreateFrom(*row));
    } catch (const std::exception&) {  // the other pieces still work
      LogException(std::current_exception(), "The power of gear " + gear->Id(), &runner);
    }
  }
}

}  // namespace Vantor
