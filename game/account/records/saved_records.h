#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "framework/collections/ordered_map.h"
#include "framework/json/map_value.h"
#include "game/names.h"
#include "services/backend/inventory_item.h"

// The game's own small records. The backend keeps each as an item of the player, in whose properties its fields lie.
// Times are seconds of the server's clock. A record is made from its item, or from none.
namespace Vantor::CustomMetaData {

struct DailyQuestsPersistentData {
  static constexpr const char* ItemID = "DailyQuestSave";
  bool HasCompletedFtue = false;  // all quests of the tutorial are claimed
  bool AreThereNewDailyQuests = false;  // that the player has not seen
  std::int64_t NextDailyResetTime = 0, NextCumulativeResetTime = 0, NextSesonResetTime = 0;
  std::vector<std::string> CurrentDailyQuests;  // ids
  std::optional<std::string> CurrentCumulativeQuest;

  void InitializeData() { *this = {}; }
  void Read(const IInventoryItem& item);
  ItemProperties Save() const;
};

struct BattlePassLiveEvent {
  std::string Category, BattlePassId;
  std::int64_t StartTime = 0, EndTime = 0;
  static void Describe(TypeBuilder<BattlePassLiveEvent>& type);
  bool operator==(const BattlePassLiveEvent&) const = default;
};

struct BattlePassPersistentData {
  static constexpr const char* ItemID = "BattlePassSave";
  std::optional<BattlePassLiveEvent> CurrentLiveEvent;  // that brings the pass
  std::optional<std::string> LastBattlePassIdPopup;  // the pass that was last announced
  std::optional<std::string> ReActiveBattlePassId;  // an older pass that the player has made the active one
  int PreviousLevel = 0, PreviousLevelXp = 0, PreviousLevelMaxXp = 0;  // before a level-up that is still to be shown
  bool PendingLevelUpAnimation = false;

  bool HasLiveEvent() const { return CurrentLiveEvent.has_value(); }
  void Clear();  // all but the level-up
  void Read(const IInventoryItem& item);
  ItemProperties Save() const;
};

struct DailyLoginStreakPersistentData {
  static constexpr const char* ItemID = "LoginStreakSave";
  std::int64_t LastLoginTimestamp = 0, FirstLoginTimestamp = 0;  // the start of that day, UTC
  int CurrentStreak = 0;  // days

  void Read(const IInventoryItem& item);
  ItemProperties Save() const;
};

struct ShopPersistentData {
  static constexpr const char* ItemID = "ShopSave";
  int CurrentOfferIndex = 0;
  OrderedMap<std::string, std::int64_t> Cooldowns;  // when each ends
  OrderedMap<std::string, int> PurchasesCount, AdViewCount;  // by ware

  static void Describe(TypeBuilder<ShopPersistentData>& type);
  void Read(const IInventoryItem& item);
  ItemProperties Save() const;
};

// Named values for everybody.
struct KeyValuePersistentData {
  static constexpr const char* ItemID = "KeyValueSave";
  Entries<std::string> RawDictionary;

  void Read(const IInventoryItem& item) { RawDictionary = item.Properties().Strings; }
  ItemProperties Save() const { return {.Strings = RawDictionary}; }
};

}  // namespace Vantor::CustomMetaData
