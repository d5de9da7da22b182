#pragma once
#include "game/account/records/saved_records.h"
#include "game/shop/store_items.h"

namespace Vantor::Shop {

// The shop's record of the player: how often he has bought what, videos on the way to a ware, and the offer's place.
// Whoever changes it calls Save, or lets it travel with a purchase.
struct ShopUserDataManager {
  static CustomMetaData::ShopPersistentData& Data();
  static void Save();

  static void StartCooldown(const std::string& cooldownId, std::int64_t seconds);
  static void ResetCooldown(const std::string& cooldownId);
  static std::int64_t GetCooldownRemainingTime(const std::string& cooldownId);  // seconds
  static std::int64_t GetCooldownRemainingTime(const Ware& ware);  // also what the backend says

  static int GetPurchasesCount(const std::string& wareId);
  static void IncreasePurchaseCount(const std::string& wareId);
  static bool HasReachedMaxPurchases(const Ware& ware);
  static void ResetMaxPurchases();

  static int GetAdViewCount(const std::string& wareId);
  static void IncreaseAdViewCount(const std::string& wareId);
  static void ClearAdViewCount(const std::string& wareId);
};

}  // namespace Vantor::Shop
