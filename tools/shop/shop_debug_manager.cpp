/*
 * Wires the buttons of a panel to actions on the player's balances, items, cooldowns and purchase
 * limits. Most actions ask the backend and then refresh the store; the economy and inventory
 * systems report changes to this component, which fills its list again. While the panel is hidden
 * the list isn't filled, so opening the panel does it.
 */
#include "tools/shop/shop_debug_manager.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>

#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/rewards/rewarded_item_ui.h"
#include "game/shop/chests_module_ui.h"
#include "game/shop/shop_modules_manager.h"
#include "game/shop/shop_user_data_manager.h"
#include "game/ui/widgets/fill_list.h"
#include "services/backend/nakama_system.h"

namespace Vantor::Shop::DebugTools {

// FreeGold names a cooldown both in the game's records and at the backend, Offers only at the
// backend, and GemPass is the id of an inventory item.
static constexpr const char *FreeGold = "Gold_Free", *Offers = "Offers", *GemPass = "GemPass_30Days";

template <class T>
static T& The() {
  return Services().Resolve<T>();
}

void ShopDebugManager::Describe(TypeBuilder<ShopDebugManager>& type) {
  type.Field("DebugButton", &ShopDebugManager::DebugButton_)
      .Field("Panel", &ShopDebugManager::Panel_)
      .Field("Buttons", &ShopDebugManager::Buttons_)
      .Field("InventoryList", &ShopDebugManager::InventoryList_)
      .Field("ElementTemplate", &ShopDebugManager::ElementTemplate_);
}

void ShopDebugManager::OnCreate() {
  Panel_->SetActive(false);
  PartOf<Button>(*DebugButton_).Clicked.Add(this, [this] { TogglePanel(!Panel_->ActiveItself()); });
  // Finds a button by the name of its child object under Buttons_, so these names must match those
  // in the scene.
  const auto when = [this](const char* pressed, auto action) {
    PartOf<Button>(*Buttons_->Child(pressed)).Clicked.Add(this, std::move(action));
  };
  when("AddCoins", [this] { AddAmount(ShopConstants::Coins, 5000); });
  when("DecreaseCoins", [this] { AddAmount(ShopConstants::Coins, -5000); });
  when("AddGems", [this] { AddAmount(ShopConstants::Gems, 1000); });
  when("DecreaseGems", [this] { AddAmount(ShopConstants::Gems, -1000); });
  when("FillCumulativeChest", [this] { FillCumulativeChest(); });
  when("RotateChests", [this] { RotateChests(); });
  when("ResetFreeGold", [this] { ResetFreeGoldCooldown(); });
  when("ResetOffers", [this] { ResetOffersCooldown(); });
  when("ResetMaxPurchases", [this] { ResetMaxPurchases(); });
  when("DeleteGemPass", [this] { DeleteGemPass(); });
  when("Close", [this] { TogglePanel(false); });
}

void ShopDebugManager::OnEnable() {
  if (!ServiceLocator::Find<EconomySystem>()) return;  // ./play --show has no backend
  The<EconomySystem>().Observe(this, &ShopDebugManager::OnEconomyChanged);
  The<InventorySystem>().Observe(this, &ShopDebugManager::OnInventoryChanged);
}
// Each system is looked up again and may be missing, as OnEnable may have found no backend or the
// services may be gone already.
void ShopDebugManager::OnDisable() {
  if (auto* const economy = ServiceLocator::Find<EconomySystem>())
    economy->StopObserving(this, &ShopDebugManager::OnEconomyChanged);
  if (auto* const inventory = ServiceLocator::Find<InventorySystem>())
    inventory->StopObserving(this, &ShopDebugManager::OnInventoryChanged);
}

void ShopDebugManager::TogglePanel(bool visible) {
  // Comes before Refresh, which returns at once while the panel is inactive.
  Panel_->SetActive(visible);
  Refresh();
}

void ShopDebugManager::Refresh() {
  if (!Panel_->ActiveItself()) return;
  const auto& catalogue = Rewards::RewardsCatalog::Instance();
  std::vector<std::pair<Rewards::RewardDisplayData, std::int64_t>> owned;
  for (const auto& [id, balance] : The<EconomySystem>().Wallet())
    if (balance >= 1) owned.emplace_back(catalogue.Get(id), balance);
  // Adds up the counts by id, because several entries of the inventory can hold the same item. Two
  // entries with 1 and 2 of one pet give a single row with 3.
  std::map<std::string, std::int64_t> items;
  for (const ItemPtr& item : The<InventorySystem>().Items()) items[item->Id()] += item->Count();
  for (const auto& [id, count] : items)
    if (Rewards::IsPet(id) || Rewards::IsCharacter(id)) owned.emplace_back(catalogue.Get(id), count);
  UI::FillList<Rewards::RewardedItemUI>(
      *InventoryList_, *ElementTemplate_, owned,
      [](Rewards::RewardedItemUI& element, const auto& thing) { element.Init(thing.first, thing.second); });
}

// ---- what the buttons do ----

ShopModulesManager& ShopDebugManager::Modules() const { return *Owner().FindInParents<ShopModulesManager>(); }

// Takes its arguments by value: a coroutine can go on after the caller's temporaries are gone. The
// store is refreshed only after the backend has answered, or it could fetch the old state.
Task<> ShopDebugManager::Reset(std::string procedure, services::Json arguments) {
  co_await The<NakamaSystem>().Ask(std::move(procedure), std::move(arguments));
  co_await The<StoreSystem>().Refresh();
}

Task<> ShopDebugManager::AddAmount(std::string currencyId, std::int64_t amount) {
  auto& economy = The<EconomySystem>();
  // Limits a withdrawal to what is there. With 3000 coins, -5000 becomes -3000; with none it
  // becomes 0 and nothing is asked. Positive amounts pass unchanged.
  amount = std::max(amount, -economy.Balance(currencyId));
  if (amount != 0) co_await economy.Grant({{currencyId, amount}});
}

Task<> ShopDebugManager::FillCumulativeChest() {
  auto& store = The<StoreSystem>();
  const char* const chest = ShopConstants::CumulativeChestProgressionId;
  // A full counter is left alone, without a call to the backend.
  if (!store.CounterOf(chest).IsFull()) co_await Reset("fillCounter", {{"name", chest}});
}

// Moves the reference date back by one rotation period, so that the time since then grows by
// exactly one period. Pressing twice moves on by two. The backend isn't asked.
void ShopDebugManager::RotateChests() {
  auto& chests = *Modules().Owner().FindInChildren<ChestsModuleUI>();
  chests.ReferenceDateTime = chests.ReferenceDateTime - TimeSpan::FromSeconds(RemoteConfig::RotatingChestsDurationSec);
  Modules().Refresh();
}

// Cooldowns are kept twice, in the game's records and at the backend. The shelves follow the backend.
Task<> ShopDebugManager::ResetFreeGoldCooldown() {
  // The game's own record is cleared and saved before the first wait, so it doesn't depend on the
  // backend's answer.
  ShopUserDataManager::ResetCooldown(FreeGold);
  ShopUserDataManager::Save();
  co_await Reset("endPause", {{"of", FreeGold}});
}
Task<> ShopDebugManager::ResetOffersCooldown() {
  // The two records use different names here: OffersCooldownId in the game's data and Offers at
  // the backend.
  ShopUserDataManager::ResetCooldown(ShopConstants::OffersCooldownId);
  ShopUserDataManager::Save();
  co_await Reset("endPause", {{"of", Offers}});
}
// Clears the limits of all purchases at once, so the procedure gets an empty object instead of a
// name.
Task<> ShopDebugManager::ResetMaxPurchases() {
  ShopUserDataManager::ResetMaxPurchases();
  ShopUserDataManager::Save();
  co_await Reset("forgetPurchases", services::Json::object());
}

Task<> ShopDebugManager::DeleteGemPass() {
  const auto& items = The<InventorySystem>().Items();
  // Without a pass there is nothing to consume, and neither the inventory nor the store is asked.
  if (std::ranges::none_of(items, [](const ItemPtr& item) { return item->Id() == GemPass; })) co_return;
  co_await The<InventorySystem>().Consume({{GemPass, 1}});
  co_await The<StoreSystem>().Refresh();  // the shop sells the pass again
}

}  // namespace Vantor::Shop::DebugTools
