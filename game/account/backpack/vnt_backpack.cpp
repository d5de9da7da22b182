/*
 * Keeps the player's pets and eggs in step with the backend's inventory. InitializeData resolves
 * the inventory once, loads the drop tables and then observes it. From then on a change rebuilds
 * both lists, reports the totals and starts the setup of new pets, unless the procedure is
 * OnlyLocal. ClearInventory asks the backend to take the consumable items and leaves the lists to
 * that same path.
 */
#include "game/account/backpack/vnt_backpack.h"

#include <algorithm>

#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "game/analytics/analytics_service_manager.h"
#include "game/game_events.h"

namespace Vantor {

static constexpr std::string_view LootCategoryName = "loot";

void VNTBackpack::Describe(TypeBuilder<VNTBackpack>& type) {
  type.Field("GearFamilies", &VNTBackpack::GearFamilies_)
      .Field("PetsSystemSettings", &VNTBackpack::PetsSystemSettings_)
      .Field("gearProcedureToDo", &VNTBackpack::gearProcedureToDo_);
}

Task<> VNTBackpack::InitializeData() {
  if (inventory_) co_return;
  inventory_ = &Services().Resolve<InventorySystem>();
  // The tables must be loaded before changes are observed, because a change can start rolling
  // perks and traits.
  co_await InitializeDropTables();
  inventory_->Observe(this, &VNTBackpack::OnInventorySystemChanged);
  equipsOldOne_ = true;
  SetUpNewPets();  // runs in the background
}

Task<> VNTBackpack::ClearInventory() {
  Amounts instances;
  for (const ItemPtr& item : inventory_->Items()) {
    if (item->Consumable()) instances.emplace_back(item->InstanceId(), item->Count());
  }
  co_await inventory_->Consume({}, std::move(instances));
}

void VNTBackpack::OnInventorySystemChanged(InventorySystem& inventory) {
  if (gearProcedureToDo_ == EReceiveItemProcedure::OnlyLocal) return;
  Pets_.clear();
  Eggs_.clear();
  for (const ItemPtr& item : inventory.Items()) {
    if (item->Category() == LootCategoryName) Eggs_.push_back(item);
    if (Pets::Pet::ItemIsPet(*item)) {
      Pets_.push_back(std::make_shared<const Pets::Pet>(item, PetsSystemSettings_->GetPetDataByName(item->Name())));
    }
  }

  // Kinds are told apart by the address of their PetData: three pets of which two share one give 2
  // here and 3 as number_of_pets.
  std::vector<const Pets::PetData*> kinds;
  for (const PetPtr& pet : Pets_) {
    if (std::ranges::find(kinds, &pet->Data()) == kinds.end()) kinds.push_back(&pet->Data());
  }
  GameEventSystem::Report(MetaGameEvents::PetsUpdated, 0, static_cast<float>(kinds.size()));
  Analytics::AnalyticsServiceManager::SetUserProperty("number_of_pets", std::to_string(Pets_.size()));
  SetUpNewPets();
}

}  // namespace Vantor
