#pragma once
#include <optional>
#include <string>

#include "game/names.h"
#include "services/backend/store_system.h"

namespace Vantor::Shop {

struct ShopConstants {
  // Keys of a ware's properties. All values are texts; missing and invalid ones count as not set.
  static constexpr const char* AdditionalPropertyPriority = "priority";  // place on the shelf, and a chest's kind
  static constexpr const char* AdditionalPropertyCooldownSec = "cooldown_sec";  // seconds until the next purchase
  static constexpr const char* AdditionalKeyChestId = "key_chest_id";  // id of the same chest at a price in keys
  static constexpr const char* AdditionalBestValue = "best_value";
  static constexpr const char* AdditionalMostPopular = "most_popular";
  static constexpr const char* AdditionalMaxPurchases = "max_purchases";  // 0: unlimited
  static constexpr const char* AdditionalBackgroundArt = "background_art";  // address of a sprite behind the ware
  static constexpr const char* AdditionalBackgroundPrefab = "background_prefab";  // address of a template behind it
  static constexpr const char* AdditionalKeyArt = "key_art";  // address of a sprite in place of an offer's main item
  static constexpr const char* AdditionalAdsRequired = "ads_required";  // number of videos that pay for the ware
  static constexpr const char* AdditionalStartTime = "start_time";  // Unix seconds; Ware::Begins holds them
  static constexpr const char* AdditionalEndTime = "end_time";  // Unix seconds; Ware::Ends holds them
  static constexpr const char* Icon = "icon";  // address of a sprite that stands for all that the ware contains

  static constexpr const char* Coins = "coins";
  static constexpr const char* Gems = "gems";
  static constexpr const char* CumulativeChestProgressionId = "CumulativeChest";
  static constexpr const char* CumulativeChestCounterName = "ChestsOpened";
  static constexpr const char* OffersCooldownId = "OffersCooldown";
  static constexpr const char* LastClaimTimeProperty = "last_claim_time_sec";
  static constexpr const char* MapCategory = "Map";  // rewards of the map's cells, which are not displayed in the shop
  static constexpr const char* OffersCategory = "Offers";
  static constexpr const char* GemPassInventoryCategory = "GemPass";
};

struct RemoteConfig {  // fixed values in seconds; the live data cannot change them
  static constexpr std::int64_t RotatingChestsDurationSec = 4 * 3600;  // time until the chests rotate
  static constexpr std::int64_t OffersDurationSec = 24 * 3600;  // time until the next offer can be bought
};

std::optional<std::string> TryGetStringProperty(const Ware& ware, std::string_view key);
std::optional<int> TryGetIntProperty(const Ware& ware, std::string_view key);
std::optional<float> TryGetFloatProperty(const Ware& ware, std::string_view key);
bool TryGetBoolProperty(const Ware& ware, std::string_view key);  // false if the property is not set

inline bool HasCurrencyCost(const Ware& ware) { return !ware.Cost.empty(); }
inline bool IsItFree(const Ware& ware) { return ware.Cost.empty(); }  // may still require videos
inline double PriceOf(const Ware& ware) {  // for reports
  return ware.Cost.empty() ? 0 : static_cast<double>(ware.Cost.front().second);
}
int PriorityOf(const Ware& ware);
bool IsCumulativeChest(const Ware& ware);  // the free chest after a number of bought ones

std::int64_t GetRemainingTime(const Ware& ware);  // seconds until the ware's end, negative after it; 0 if it has no end
bool ValidateSchedule(const Ware& ware);  // true between the ware's start and end

}  // namespace Vantor::Shop
