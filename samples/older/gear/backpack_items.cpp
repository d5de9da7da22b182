// The backend's items behind older gear.
#include <algorithm>
#include <ranges>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/ui/popups/placeholder_popup.h"
#include "samples/older/gear/backpack.h"

namespace Vantor::GearSystem {
namespace {

// Names of the numeric properties that are read from and written to the backend's items.
constexpr std::string_view Level = "level", Rarity = "rarity";

// Throws for a missing property instead of assuming 0, so that no new level or rarity is worked
// out from a value that is not there.
double Number(const IInventoryItem& item, std::string_view property) {
  if (const auto value = item.NumericProperty(property)) return *value;
  throw NotFound(Format("{0} has no {1}", item.Id(), property));
}

ItemPtr ItemOf(const Gear& gear) {  // null if the player has none
  const auto* const inventory = ServiceLocator::Find<InventorySystem>();
  // Without an inventory service the answer is null too, just as for an item that is not found.
  return inventory ? inventory->FindItem(gear.InstanceId) : nullptr;
}

// The one way by which this code applies changes that cost nothing; Merge goes through the
// player's wallet instead. A failure is logged and thrown on to the caller, and the message is
// logged only after success.
Task<> Send(Change change, std::string message = {}) {
  try {
    co_await Services().Resolve<NakamaSystem>().Apply(std::move(change));
  } catch (...) {
    LogException(std::current_exception(), "A change of older gear");
    throw;
  }
  if (!message.empty()) Log(message);
}

// ---- what is worn ----

constexpr const char* Slots[] = {"tool", "armGear", "legGear", "totem", "backPackPet", "companionPet"};  // by GearTypes

// Items hold this flag as a number, 1 or 0, which UnequipAllItemAsync reads back.
ItemProperties Worn(bool isWorn) { return {.Numbers = {{"isEquipped", isWorn ? 1. : 0.}}}; }

// Begins a change with the slot, which takes the item of this instance id, or becomes free by an empty one.
Change ChangeOf(GearTypes slot, const std::string& instance) {
  const auto& items = Services().Resolve<InventorySystem>().Items();
  const auto equipment = std::ranges::find(items, "user_equipment", [](const ItemPtr& item) { return item->Id(); });
  if (equipment == items.end()) throw NotFound("The player has no user_equipment");
  // The entry for user_equipment comes first in Updates. Callers add their items behind it, and
  // UnequipAllItemAsync relies on finding it at the front.
  return {.Updates = {{(*equipment)->InstanceId(), {.Strings = {{Slots[static_cast<int>(slot)], instance}}}}}};
}

}  // namespace

Task<> Backpack::EquipItemAsync(ItemPtr item, GearTypes slot) const {
  // An item of another category is passed over without an error.
  if (item->Category() != "gear") co_return;
  Change change = ChangeOf(slot, item->InstanceId());
  change.Updates.emplace_back(item->InstanceId(), Worn(true));
  co_await Send(std::move(change));
}

Task<> Backpack::UnequipItemAsync(ItemPtr item, GearTypes slot) const {
  Change change = ChangeOf(slot, "");
  change.Updates.emplace_back(item->InstanceId(), Worn(false));
  co_await Send(std::move(change), Format("NakamaBackpack.EquipItemAsync: Item unequipped in {0}", NameOfEnum(slot)));
}

Task<> Backpack::ChangeItemAsync(ItemPtr itemToEquip, ItemPtr itemToUnequip, GearTypes slot) const {
  if (itemToEquip->Category() != "gear") co_return;
  // The slot and the marks of both items travel in one change, so they are not sent as separate
  // steps.
  Change change = ChangeOf(slot, itemToEquip->InstanceId());
  change.Updates.emplace_back(itemToEquip->InstanceId(), Worn(true));
  change.Updates.emplace_back(itemToUnequip->InstanceId(), Worn(false));
  co_await Send(std::move(change), Format("NakamaBackpack.EquipItemAsync: Item {0} equipped in {1}",
                                          itemToEquip->InstanceId(), NameOfEnum(slot)));
}

Task<> Backpack::UnequipAllItemAsync() const {
  // ChangeOf serves to find the equipment entry here. Which slot it is given makes no difference,
  // since the loop below empties each of them.
  Change change = ChangeOf(GearTypes::Tool, "");
  for (const char* const slot : Slots) Put<std::string>(change.Updates.front().second.Strings, slot, "");
  for (const ItemPtr& item : Services().Resolve<InventorySystem>().Items()) {
    // An item without the property counts as not worn, so only items that are marked get an
    // update.
    if (item->Category() == "gear" && item->NumericProperty("isEquipped").value_or(0) > 0)
      change.Updates.emplace_back(item->InstanceId(), Worn(false));
  }
  co_await Send(std::move(change));
}

// ---- levels, rarities, use ----

Task<> Backpack::LevelUpItemAsync(ItemPtr item, int amount) const {
  // Sends the new level itself, not the difference: an item at level 4 with an amount of 2 is set
  // to 6. The old level is taken from the item, not from a piece in the backpack. The limit
  // kMaxLevelUpItem is checked in LevelUpItem, not here.
  const double level = Number(*item, Level) + amount;
  co_await Send({.Updates = {{item->InstanceId(), {.Numbers = {{std::string(Level), level}}}}}},
                "NakamaBackpack.EditThisUserGearsLevel: An item was edited successfully.");
}

ItemProperties Backpack::NextRarityOf(const IInventoryItem& item) const {
  // Starts from the rarity of the backend's item. Merge asks HasNextRarity before it comes here;
  // RarityUpItem does not.
  const GearRarities next = Rarities().GetNextRarity(GearRarities(ToInt32(Number(item, Rarity))));
  ItemProperties raised{.Numbers = {{std::string(Rarity), static_cast<double>(next)}}};
  // With the setting on, the level is overwritten in the same update as the rarity; otherwise the
  // item keeps its level.
  if (RestartLevelWhenMergingRarityUp_) raised.Numbers.emplace_back(Level, 1);
  return raised;
}

Task<> Backpack::RarityUpItem(std::vector<ItemPtr> items) const {
  Change change;
  // The change is complete before anything is sent, so an item without a rarity throws while all
  // the others are still unchanged.
  for (const ItemPtr& item : items) change.Updates.emplace_back(item->InstanceId(), NextRarityOf(*item));
  co_await Send(std::move(change), "NakamaBackpack.EditThisUserGearsLevel: An item was edited successfully.");
}

Task<> Backpack::ConsumeItemsAsync(std::vector<ItemPtr> items, bool consumeAll) const {
  Change change;
  for (const ItemPtr& item : items)
    change.ConsumeInstances.emplace_back(item->InstanceId(), consumeAll ? item->Count() : 1);
  co_await Send(std::move(change), "NakamaBackpack.DestroyThisUserAGear: An item was consumed successfully.");
}

Task<> Backpack::ConsumeAllGears() const {
  Change change;
  for (const Gear& gear : CurrentGear_)
    if (const ItemPtr item = ItemOf(gear)) change.ConsumeInstances.emplace_back(item->InstanceId(), 1);
  // This is a plain function that hands on Send's task, so the items are looked up at the call and
  // not when the task is awaited. Pieces without an item are left out.
  return Send(std::move(change));
}

// ---- by pieces ----

Task<> Backpack::LevelUpItem(Gear gear, int amount) const {
  // Checks the piece's own level, before any item is looked up. At the limit the player gets a
  // message and nothing is sent.
  if (gear.Level >= kMaxLevelUpItem) {
    UI::ShowMessage({.Text = "Maximum level for gear has been reached",
                     .Title = "Inventory",
                     .TapToClose = true,
                     .CallsToAction = true});
    co_return;
  }
  const ItemPtr item = ItemOf(gear);
  if (!item) co_return;
  Log("Level up item task on duty...");
  co_await LevelUpItemAsync(item, amount);
  Log("Level up item task finished!");
}

Task<bool> Backpack::MakeSingleMerge(Gear levelUpItem, std::vector<Gear> consumableItem, int coins) const {
  if (!Rarities().HasNextRarity(levelUpItem.Rarity)) co_return false;
  // Merge raises the first piece of a group and uses up the rest, so the piece to raise has to go
  // to the front.
  consumableItem.insert(consumableItem.begin(), std::move(levelUpItem));
  co_return co_await Merge({std::move(consumableItem)}, coins, "Make fusion task finished!");
}

Task<bool> Backpack::MakeMultiMerge(std::vector<std::vector<Gear>> autoFusionGearList, int coins) const {
  return Merge(std::move(autoFusionGearList), coins, "Make multi fusion task finished!");
}

// Gathers all groups into one change, which the wallet then pays for. With the groups {A, B, C}
// and {D, E}, A and D are raised while B, C and E are used up. The coins are the price of the
// whole call, not of each group.
Task<bool> Backpack::Merge(std::vector<std::vector<Gear>> groups, int coins, const char* message) const {
  Change change;
  for (const std::vector<Gear>& group : groups) {
    // An empty group throws here, before anything has been paid, which is why the next line can
    // use its first piece.
    const ItemPtr raised = ItemOf(group.at(0));
    // A group whose first piece cannot be raised is skipped whole, so its other pieces are not
    // used up.
    if (!raised || !Rarities().HasNextRarity(group[0].Rarity)) continue;
    change.Updates.emplace_back(raised->InstanceId(), NextRarityOf(*raised));
    for (const Gear& gear : group | std::views::drop(1))
      if (const ItemPtr used = ItemOf(gear)) change.ConsumeInstances.emplace_back(used->InstanceId(), 1);
  }
  VNTPlayerData* const player = VNTPlayerData::Instance();
  if (!player) co_return false;
  // Has to be read before the change is moved into Pay, as it is also the result.
  const bool raises = !change.Updates.empty();
  if (coins > 0) change.Currencies = {{"coins", -coins}};
  // Without a raised piece nothing is paid, and the method returns false after logging the
  // message. A payment that is refused returns false without the message.
  if (raises && !co_await player->Wallet().Pay(std::move(change))) co_return false;
  Log(message);
  co_return raises;
}

Task<> Backpack::EquipItem(Gear gear) const {
  if (const ItemPtr item = ItemOf(gear)) co_await EquipItemAsync(item, gear.GearType);
}
Task<> Backpack::UnequipItem(Gear gear) const {
  if (const ItemPtr item = ItemOf(gear)) co_await UnequipItemAsync(item, gear.GearType);
}
Task<> Backpack::ChangeItem(Gear gearToEquip, Gear gearToUnequip) const {
  const ItemPtr next = ItemOf(gearToEquip), former = ItemOf(gearToUnequip);
  // Unlike EquipItem and UnequipItem, which do nothing for a piece without an item, this throws if
  // either one is missing, before any change is made.
  if (!next || !former) throw NotFound("The player has no such gear");
  // The slot is that of the new piece; the type of the former one is not compared with it.
  co_await ChangeItemAsync(next, former, gearToEquip.GearType);
}

// ---- looking up ----

const LegacyGearConfig* Backpack::FromInstanceIdToGearConfig(std::string_view instanceId) const {
  const auto found = std::ranges::find(CurrentGear_, instanceId, &Gear::InstanceId);
  // Searches only the pieces in the backpack, not the backend's items. The result is also null if
  // the table does not know the piece's kind.
  return found == CurrentGear_.end() ? nullptr : GearTable_->GetGearById(found->ID);
}

std::vector<ItemPtr> Backpack::TraitsInventoryItems() {
  std::vector<ItemPtr> traits;
  // Reads the catalogue and not what the player owns. Case does not matter for this category,
  // whereas "gear" is compared exactly above.
  std::ranges::copy_if(Services().Resolve<InventorySystem>().Catalog(), std::back_inserter(traits),
                       [](const ItemPtr& item) { return EqualsIgnoringCase(item->Category(), "trait"); });
  return traits;
}

}  // namespace Vantor::GearSystem
