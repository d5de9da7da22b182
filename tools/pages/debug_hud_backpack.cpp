/*
 * Fills the debug page that gives, takes and hatches what a signed-in player owns. ShowBackpack
 * writes the rows; their actions turn the catalog into a list of amounts with OneOfEach, and
 * GiveItems sends such a list as one grant and reports it. The two lists at the end are made from
 * the inventory as it is when the page is filled. DebugMenu::Press builds the page again after a
 * press, so the counts follow.
 */
#include <algorithm>

#include "engine/text/format.h"
#include "engine/text/text.h"
#include "framework/objects/service_locator.h"
#include "framework/random/random_utilities.h"
#include "game/account/player/vnt_player_data.h"
#include "game/gear/gear_helper.h"
#include "game/perks/perks_meta_manager.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "services/backend/inventory_system.h"
#include "tools/pages/debug_hacks_opener.h"
#include "tools/pages/debug_pages.h"

namespace Vantor::Tools {

using GearSystem::GearHelper;

static InventorySystem& Inventory() { return Services().Resolve<InventorySystem>(); }

// `items` is taken by value because the coroutine reads it again after the wait, when the caller's
// list may be gone. A single item is named in the message; three give "Given: 3".
static Task<> GiveItems(Amounts items) {
  co_await Inventory().Grant(items);
  Say(items.size() == 1 ? "Gave '" + items[0].first + "'" : "Given: " + std::to_string(items.size()));
}

// An empty `isMeant` accepts the whole category. Each match is added with the amount 1, and a
// category without items gives an empty list.
static Amounts OneOfEach(std::string_view category, const std::function<bool(const IInventoryItem&)>& isMeant = {}) {
  Amounts all;
  for (const ItemPtr& item : Inventory().Catalog()) {
    if (item->Category() == category && (!isMeant || isMeant(*item))) all.emplace_back(item->Id(), 1);
  }
  return all;
}

// Puts the perks into the next run's deck, too, even if they were deselected before.
static Task<> GivePerks(Amounts perks) {
  co_await GiveItems(std::move(perks));
  auto& manager = Perks::PerksMetaManager::Instance();
  // Comes after the grant, so that the new perks can be among those the loop selects. The loop
  // selects every perk the manager lists, not just the ones given now.
  co_await manager.UpdateAvailablePerks();
  for (auto& perk : manager.InventoryPerks()) perk.Selected = true;
  manager.SaveDebugPerksSelectionToDisk();
}

// A perk without the property reads as "" and is left out. Case is ignored, so "True" passes.
static bool IsStartingPerk(const IInventoryItem& perk) {
  return EqualsIgnoringCase(perk.StringProperty("starting_perk").value_or(""), "true");
}

static Task<> GiveRandomEgg() {
  const Amounts eggs = OneOfEach("loot");
  // With no loot in the catalog, nothing is given and nothing is said.
  if (!eggs.empty()) co_await GiveItems({RandomUtilities::GetRandomItem(eggs)});
}

// The nest takes new eggs at once. Those without a place there stay in the backpack.
static Task<> HatchWaitingEggs() {
  VNTBackpack& backpack = VNTPlayerData::Instance()->Backpack();
  const std::vector<ItemPtr> eggs = backpack.Eggs();
  Say(co_await backpack.HatchEggs(eggs) ? "Hatched: " + std::to_string(eggs.size()) : "There is nothing to hatch.");
}

// Gear whose id names no rarity is of no type.
static bool NamesItsRarity(const IInventoryItem& gear) { return GearHelper::AreSameType(gear.Id(), gear.Id()); }

Task<> GiveAllGear() {
  Say("Waiting...");
  // If the grant throws, the closing message is skipped and DebugMenu::Press shows the error in
  // its place.
  co_await Inventory().Grant(OneOfEach("gear", &NamesItsRarity));
  Say("Gave one of each gear");
}

Task<> RefillGearEnergy() {
  Say("Give gearEnergy Waiting...");
  co_await GearHelper::RefillGearEnergy();
  Say(Format("Refilled 'gearEnergy', current total {0}", GearHelper::GetGearEnergy()));
}

void TakeGearEnergy() {
  const bool isTaken =
      VNTPlayerData::Instance()->Wallet().WasteCurrencies({{std::string(GearHelper::GearEnergyCurrencyID), -1}});
  Say(isTaken ? Format("Removed 1 'gearEnergy', current total {0}", GearHelper::GetGearEnergy())
              : "There is none left.");
}

static void ShowPerkViewer() {
  DebugHacksOpener::HideDebugHacks();
  Services().Resolve<UI::UIManager>().LoadView(UI::ViewId::PerkCardManagement);
}

static void ShowBackpack(DebugRows& rows) {
  rows.Button("One of each gear", &GiveAllGear);
  rows.Button("One of each perk", [] { return GivePerks(OneOfEach("perk")); });
  rows.Button("The perks that everybody starts with", [] { return GivePerks(OneOfEach("perk", &IsStartingPerk)); });
  rows.Button("Choose the perks of the next run", &ShowPerkViewer);
  rows.Button("A random egg", &GiveRandomEgg);
  rows.Button("Hatch the eggs outside the nest", &HatchWaitingEggs);
  rows.Button("Fill the gear's energy", &RefillGearEnergy);
  rows.Button("Take one of the gear's energy", &TakeGearEnergy);
  rows.Button("Fetch it anew", [] { return Inventory().Refresh(); });
  rows.Button("Wait for no request any more", [] { VNTPlayerData::Instance()->Backpack().CancelSource(); });
  rows.Button("Empty the backpack", [] { return VNTPlayerData::Instance()->Backpack().ClearInventory(); });

  rows.Section("Owned: touch to take one");
  // Runners have the page "Character HUD", which never takes the last one.
  const auto isListed = [](const IInventoryItem& item) {
    return item.Category() != "record" && item.Category() != "character";
  };
  for (const ItemPtr& item : Inventory().Items()) {
    if (!isListed(*item)) continue;
    // The action outlives this loop, so it keeps its own copy of the instance id. That id names
    // the owned item, where the catalog id would only name its kind.
    const std::string id = item->InstanceId();
    rows.Button(item->Id() + " ×" + std::to_string(item->Count()), [id] {
      Say("Taken");
      return Inventory().Consume({}, {{id, 1}});
    });
  }
  rows.Section("All there is: touch to get one");
  for (const ItemPtr& item : Inventory().Catalog()) {
    if (!isListed(*item)) continue;
    // Nothing needs to be owned yet, so this goes by the catalog id.
    rows.Button(item->Id(), [id = item->Id()] { return GiveItems({{id, 1}}); });
  }
}

// The rows resolve the inventory while they are being made, so the page depends on a session.
// DebugMenu::AddPage checks the condition before it fills the page.
const DebugPage DebugHudBackpack{"Backpack HUD", &ShowBackpack, &IsSignedIn};

}  // namespace Vantor::Tools
