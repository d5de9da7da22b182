#pragma once
#include "game/account/records/saved_records.h"
#include "game/shop/store_items.h"

namespace Vantor::Shop {

// The shop's record of the player: purchases, watched videos and the current offer. Pass a change as
// ShopPurchaser::Purchase::Remember. Save is for developers: it gives way to what another device has changed.
struct ShopUserDataManager {
  static CustomMetaData::ShopPersistentData& Data();
  static void Save();

  static void StartCooldown(const std::string& cooldownId, std::int64_t seconds);
  static void ResetCooldown(const std::string& cooldownId);
  static std::int64_t GetCooldownRemainingTime(const std::string& cooldownId);  // seconds
  static std::int64_t GetCooldownRemainingTime(const Ware& ware);  // includes the cooldown that the backend reports

  static int GetPurchasesCount(const std::string& wareId);
  static void IncreasePurchaseCount(const std::string& wareId);
  static bool HasReachedMaxPurchases(const Ware& ware);
  static void ResetMaxPurchases();

  static int GetAdViewCount(const std::string& wareId);
  static void IncreaseAdViewCount(const std::string& wareId);
  static bool ClearAdViewCount(const std::string& wareId);  // false if no video was watched for the ware
};

}  // namespace Vantor::Shop
