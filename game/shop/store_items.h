#pragma once
#include <optional>
#include <string>

#include "game/names.h"
#include "services/backend/store_system.h"

namespace Vantor::Shop {

struct ShopConstants {
  // What a ware says of itself, all as text. What is missing or cannot be read counts as not said.
  static constexpr const char* AdditionalPropertyPriority = "priority";  // its place; among chests also its kind
  static constexpr const char* AdditionalPropertyCooldownSec = "cooldown_sec";  // until it can be bought again
  static constexpr const char* AdditionalKeyChestId = "key_chest_id";  // the same chest for keys
  static constexpr const char* AdditionalBestValue = "best_value";
  static constexpr const char* AdditionalMostPopular = "most_popular";
  static constexpr const char* AdditionalMaxPurchases = "max_purchases";  // 0: as many as one likes
  static constexpr const char* AdditionalBackgroundArt = "background_art";  // a sprite behind the ware
  static constexpr const char* AdditionalBackgroundPrefab = "background_prefab";  // or a template
  static constexpr const char* AdditionalKeyArt = "key_art";  // a sprite in place of the usual picture
  static constexpr const char* AdditionalAdsRequired = "ads_required";  // videos to watch
  static constexpr const char* RewardId = "reward_id";  // what it is unwrapped as, if not as itself

  static constexpr const char* Coins = "coins";
  static constexpr const char* Gems = "gems";
  static constexpr const char* CumulativeChestProgressionId = "CumulativeChest";
  static constexpr const char* OffersCooldownId = "OffersCooldown";
  static constexpr const char* LastClaimTimeProperty = "last_claim_time_sec";
  static constexpr const char* MapCategory = "Map";  // what the map's cells give: it lies on no shelf
  static constexpr const char* GemPassInventoryCategory = "GemPass";
};

struct RemoteConfig {  // seconds
  static constexpr std::int64_t RotatingChestsDurationSec = 4 * 3600;  // how long three chests stay
  static constexpr std::int64_t OffersDurationSec = 24 * 3600;  // from one offer to the next
};

std::optional<std::string> TryGetStringProperty(const Ware& ware, std::string_view key);
std::optional<int> TryGetIntProperty(const Ware& ware, std::string_view key);
bool TryGetBoolProperty(const Ware& ware, std::string_view key);  // false, too, when it is not said

inline bool HasCurrencyCost(const Ware& ware) { return !ware.Cost.empty(); }
inline bool IsItFree(const Ware& ware) { return ware.Cost.empty(); }  // perhaps for videos
std::string RewardIdOf(const Ware& ware);
int PriorityOf(const Ware& ware);
bool IsCumulativeChest(const Ware& ware);  // the free one after so many others

std::int64_t GetRemainingTime(const Ware& ware);  // seconds until its end, below 0 after it; 0 without one
bool ValidateSchedule(const Ware& ware);  // it has begun and is not over

}  // namespace Vantor::Shop
