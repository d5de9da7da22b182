#include "game/run/flow/gear_powers.h"

#include <algorithm>

#include "engine/log/log.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/powers/powers_table.h"
#include "game/runner/runner_pawn_extension.h"
#include "services/backend/inventory_system.h"

namespace Vantor {

static ItemPtr ItemOf(const GearSystem::Gear& gear, const InventorySystem& inventory) {
  const auto& owned = inventory.Items();
  const auto item = std::ranges::find(owned, gear.InstanceId, [](const ItemPtr& i) { return i->InstanceId(); });
  if (item == owned.end()) return nullptr;
  const auto& known = inventory.Catalog();  // says more than the piece itself
  const auto kind = std::ranges::find(known, (*item)->Id(), [](const ItemPtr& i) { return i->Id(); });
  return kind == known.end() ? *item : *kind;
}

void ActivateGearPowers(RunnerPawnExtension& runner) {
  const auto* const player = VNTPlayerData::Instance();
  const auto* const inventory = ServiceLocator::Find<InventorySystem>();
  if (!player || !inventory || !PowersTable::Current()) return;
  if (!player->Wallet().WasteCurrencies({{"gearEnergy", -1}})) return;
  for (const auto& [name, place] : EnumNames<GearSystem::GearTypes>(NamesOf(GearSystem::GearTypes()))) {
    const GearSystem::Gear* const gear = player->Backpack().GetEquippedGearByType(place);
    const ItemPtr item = gear ? ItemOf(*gear, *inventory) : nullptr;
    if (!item) continue;
    const PowersTableEntry* const row =
        PowersTable::Current()->GetEntryByUniqueName(item->StringProperty("power").value_or(""));
    if (!row) continue;
    Log("Activating power '" + row->Name + "' for gear '" + item->Id() + "'");
    runner.ActivePowers()->ActivatePower(
        Power::CreateFrom(*row), KeywordMapping::CreateMapping("gearlevel", static_cast<float>(gear->Level)));
  }
}

}  // namespace Vantor
