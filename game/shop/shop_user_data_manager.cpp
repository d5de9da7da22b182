/*
 * Reads and changes the player's shop record: cooldowns, purchase counts and watched videos, each
 * kept by id. All methods work on the one record that Data returns. Changing it doesn't save it;
 * that takes Save or a purchase that carries the change.
 */
#include "game/shop/shop_user_data_manager.h"

#include <algorithm>

#include "game/account/records/custom_meta_data_system.h"
#include "game/server_clock.h"

namespace Vantor::Shop {

using CustomMetaData::CustomMetaDataSystem;
using Progression::ServerClock;

CustomMetaData::ShopPersistentData& ShopUserDataManager::Data() { return CustomMetaDataSystem::Instance()->Shop(); }
void ShopUserDataManager::Save() { CustomMetaDataSystem::Instance()->SaveShopData(); }

// Uses Find, so that reading an unknown id doesn't add an entry to the record; such an id counts
// as 0.
template <class T>
static T ValueOf(const OrderedMap<std::string, T>& values, const std::string& id) {
  const T* const value = values.Find(id);
  return value ? *value : T();
}

// Stores the end, not the length: 300 seconds begun at 5000 are kept as 5300. At 5100 there are
// 200 left, and from 5300 on 0.
void ShopUserDataManager::StartCooldown(const std::string& cooldownId, std::int64_t seconds) {
  Data().Cooldowns[cooldownId] = ServerClock::CurrentTime() + seconds;
}
void ShopUserDataManager::ResetCooldown(const std::string& cooldownId) { Data().Cooldowns[cooldownId] = 0; }
std::int64_t ShopUserDataManager::GetCooldownRemainingTime(const std::string& cooldownId) {
  return std::max<std::int64_t>(0, ValueOf(Data().Cooldowns, cooldownId) - ServerClock::CurrentTime());
}
// The longer of the two waits counts. The saved one is never negative, so neither is the result,
// even if Ready is long past.
std::int64_t ShopUserDataManager::GetCooldownRemainingTime(const Ware& ware) {
  return std::max(GetCooldownRemainingTime(ware.Id), ware.Ready - ServerClock::CurrentTime());
}

int ShopUserDataManager::GetPurchasesCount(const std::string& wareId) { return ValueOf(Data().PurchasesCount, wareId); }
void ShopUserDataManager::IncreasePurchaseCount(const std::string& wareId) { ++Data().PurchasesCount[wareId]; }
// SoldOut decides regardless of the count. A limit of 0, or none, never blocks; with a limit of 2
// the ware is blocked after its second purchase.
bool ShopUserDataManager::HasReachedMaxPurchases(const Ware& ware) {
  const int limit = TryGetIntProperty(ware, ShopConstants::AdditionalMaxPurchases).value_or(0);
  return ware.SoldOut || (limit > 0 && GetPurchasesCount(ware.Id) >= limit);
}
void ShopUserDataManager::ResetMaxPurchases() { Data().PurchasesCount.Clear(); }

int ShopUserDataManager::GetAdViewCount(const std::string& wareId) { return ValueOf(Data().AdViewCount, wareId); }
void ShopUserDataManager::IncreaseAdViewCount(const std::string& wareId) { ++Data().AdViewCount[wareId]; }
bool ShopUserDataManager::ClearAdViewCount(const std::string& wareId) { return Data().AdViewCount.Remove(wareId); }

}  // namespace Vantor::Shop
