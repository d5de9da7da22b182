#include "game/account/backpack/vnt_backpack.h"

#include <algorithm>

#include "engine/text/numbers.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "game/analytics/analytics_event.h"
#include "game/game_events.h"
#include "game/ui/popups/placeholder_popup.h"

namespace Vantor {

using GearSystem::GearRarities;
using GearSystem::GearTypes;

// The record of what is worn, and its names for the places.
static constexpr std::string_view EquipmentItemName = "user_equipment";
static constexpr std::string_view GearCategoryName = "gear", LootCategoryName = "loot";
static std::string SlotKey(GearTypes type) {
  switch (type) {
    using enum GearTypes;
    case Tool: return "tool";
    case ArmAccesory: return "armGear";
    case LegAccesory: return "legGear";
    case Totem: return "totem";
    case BackpackPet: return "backPackPet";
    case CompanionPet: return "companionPet";
  }
  throw OutOfRange("Nothing is worn there", "type");
}

void VNTBackpack::Describe(TypeBuilder<VNTBackpack>& type) {
  type.Field("GearTable", &VNTBackpack::GearTable_)
      .Field("gearSettings", &VNTBackpack::gearSettings_)
      .Field("PetsSystemSettings", &VNTBackpack::PetsSystemSettings_)
      .Field("RestartLevelWhenMergingRarityUp", &VNTBackpack::RestartLevelWhenMergingRarityUp_);
}

Task<> VNTBackpack::InitializeData(Ref<VNTWallet> wallet) {
  if (inventory_) co_return;
  wallet_ = wallet;
  inventory_ = &ServiceLocator::Current().Resolve<InventorySystem>();
  co_await InitializeDropTables();
  inventory_->Observe(this, &VNTBackpack::OnInventorySystemChanged);
  if (!Equipment()) {
    ServiceLocator::Current().Resolve<NakamaSystem>().ApplySurely(
        {.GrantItems = {{std::string(EquipmentItemName), 1}}});
  }
  SetUpNewPets(true);  // nobody has to wait for that
}

void VNTBackpack::OnInventorySystemChanged(InventorySystem& inventory) {
  CurrentGear_.clear();
  Pets_.clear();
  Eggs_.clear();
  for (const ItemPtr& item : inventory.Items()) {
    if (item->Category() == LootCategoryName) Eggs_.push_back(item);
    if (item->Category() == GearCategoryName) {
      const auto* const family = GearTable_->FindByItemId(item->StringProperty("parentItem").value_or(item->Id()));
      if (!family) continue;
      const auto number = [&](std::string_view key) { return ToInt32(item->NumericProperty(key).value_or(0)); };
      CurrentGear_.push_back({family->ID, item->InstanceId(), family->GearType, GearRarities(number("rarity")),
                              number("level"), number("isEquipped") > 0});
    }
    if (Pets::Pet::ItemIsPet(*item)) {
      Pets_.push_back(std::make_shared<const Pets::Pet>(item, PetsSystemSettings_->GetPetDataByName(item->Name())));
    }
  }
  OnCurrentGearChange();

  std::vector<const Pets::PetData*> kinds;
  for (const PetPtr& pet : Pets_) {
    if (std::ranges::find(kinds, &pet->Data()) == kinds.end()) kinds.push_back(&pet->Data());
  }
  GameEventSystem::Report(MetaGameEvents::PetsUpdated, 0, static_cast<float>(kinds.size()));
  Analytics::AnalyticsServiceManager::SetUserProperty("number_of_pets", std::to_string(Pets_.size()));
  SetUpNewPets(false);
}

// ---- gear ----

const VNTBackpack::Gear* VNTBackpack::GetEquippedGearByType(GearTypes type) const {
  const auto found =
      std::ranges::find_if(CurrentGear_, [=](const Gear& gear) { return gear.GearType == type && gear.IsEquipped; });
  return found == CurrentGear_.end() ? nullptr : &*found;
}

Task<bool> VNTBackpack::LevelUpItem(Gear gear, Amounts price) {
  const ItemPtr item = inventory_->FindItem(gear.InstanceId);
  if (!item) co_return false;
  const double level = item->NumericProperty("level").value_or(0);
  if (level >= MaxLevelUpItem) {
    UI::ShowMessage({.Text = "Maximum level for gear has been reached",
                     .Title = "Inventory",
                     .TapToClose = true,
                     .CallsToAction = true});
    co_return false;
  }
  Change change{.Currencies = std::move(price)};
  change.Updates = {{gear.InstanceId, {.Numbers = {{"level", level + 1}}}}};
  co_return bool(co_await wallet_->Pay(std::move(change)));
}

Task<bool> VNTBackpack::Merge(std::vector<std::vector<Gear>> groups, int coins) {
  Change change;
  for (const std::vector<Gear>& group : groups) {
    if (group.size() < 2) co_return false;
    for (const Gear& gear : group) {
      const bool taken = Lookup(change.ConsumeInstances, gear.InstanceId) || Lookup(change.Updates, gear.InstanceId);
      if (taken || !inventory_->FindItem(gear.InstanceId)) co_return false;
      if (&gear != &group.front()) {
        change.ConsumeInstances.emplace_back(gear.InstanceId, 1);
        continue;
      }
      const ItemPtr item = inventory_->FindItem(gear.InstanceId);
      const auto rarity = GearRarities(ToInt32(item->NumericProperty("rarity").value_or(0)));
      if (!gearSettings_->HasNextRarity(rarity)) co_return false;
      ItemProperties better{.Numbers = {{"rarity", double(gearSettings_->GetNextRarity(rarity))}}};
      if (RestartLevelWhenMergingRarityUp_) better.Numbers.emplace_back("level", 1);
      change.Updates.emplace_back(gear.InstanceId, std::move(better));
    }
  }
  if (groups.empty()) co_return false;
  if (coins > 0) change.Currencies = {{wallet_->CoinsCurrencyID, -coins}};
  co_return bool(co_await wallet_->Pay(std::move(change)));
}

ItemPtr VNTBackpack::Equipment() const {
  const auto found =
      std::ranges::find(inventory_->Items(), EquipmentItemName, [](const ItemPtr& i) { return i->Id(); });
  return found == inventory_->Items().end() ? nullptr : *found;
}

Task<bool> VNTBackpack::EquipItem(Gear gear) {
  const ItemPtr equipment = Equipment(), item = inventory_->FindItem(gear.InstanceId);
  if (!equipment || !item || item->Category() != GearCategoryName) co_return false;
  Entries<ItemProperties> updates{{equipment->InstanceId(), {.Strings = {{SlotKey(gear.GearType), gear.InstanceId}}}}};
  for (const Gear& worn : CurrentGear_) {
    if (worn.GearType == gear.GearType && worn.IsEquipped)
      Put(updates, worn.InstanceId, {.Numbers = {{"isEquipped", 0}}});
  }
  Put(updates, gear.InstanceId, {.Numbers = {{"isEquipped", 1}}});
  co_await inventory_->Update(std::move(updates));
  co_return true;
}

Task<bool> VNTBackpack::UnequipItem(Gear gear) {
  const ItemPtr equipment = Equipment();
  if (!equipment || !inventory_->FindItem(gear.InstanceId)) co_return false;
  co_await inventory_->Update({{equipment->InstanceId(), {.Strings = {{SlotKey(gear.GearType), ""}}}},
                               {gear.InstanceId, {.Numbers = {{"isEquipped", 0}}}}});
  co_return true;
}

}  // namespace Vantor
