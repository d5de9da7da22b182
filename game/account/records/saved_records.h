#pragma once
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "framework/collections/ordered_map.h"
#include "framework/json/map_value.h"
#include "game/names.h"
#include "services/backend/change.h"

// The game's own records. Each is saved in the properties of one item of the player. Times are Unix seconds of the
// server's clock.
namespace Vantor::CustomMetaData {

inline constexpr const char* RecordCategory = "record";  // of these items, in services/items.json

struct DailyQuestsPersistentData {
  static constexpr const char *ItemID = "DailyQuestSave", *DayKey = "nextdailyresettime";
  bool HasCompletedFtue = false;  // all quests of the tutorial are claimed
  bool AreThereNewDailyQuests = false;  // true until the player has seen the new quests
  std::int64_t NextDailyResetTime = 0, NextCumulativeResetTime = 0, NextSesonResetTime = 0;
  std::vector<std::string> CurrentDailyQuests;  // ids of quests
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
  static constexpr const char *ItemID = "BattlePassSave", *SeasonKey = "starttime";
  std::optional<BattlePassLiveEvent> CurrentLiveEvent;  // the event of the current season
  std::optional<std::string> LastBattlePassIdPopup;  // the season that was last announced
  std::optional<std::string> ReActiveBattlePassId;  // an older season that the player has chosen to continue
  std::int64_t ReActivatedAt = 0;  // when he has chosen it: of two devices' choices, the newer one counts
  int PreviousLevel = 0, PreviousLevelXp = 0, PreviousLevelMaxXp = 0;  // what the player saw last
  bool PendingLevelUpAnimation = false;

  bool HasLiveEvent() const { return CurrentLiveEvent.has_value(); }
  void Clear();  // keeps the values of the level-up
  void Read(const IInventoryItem& item);
  ItemProperties Save() const;
};

struct DailyLoginStreakPersistentData {
  static constexpr const char *ItemID = "LoginStreakSave", *DayKey = "lastlogintimestamp";
  std::int64_t LastLoginTimestamp = 0, FirstLoginTimestamp = 0;  // start of the day, UTC
  int CurrentStreak = 0;  // days
  std::uint64_t RecentDays = 0;  // bit n: whether the player came n days before the last login

  std::uint64_t RecentDaysAt(std::int64_t daysLater) const {
    return daysLater >= 0 && daysLater < 64 ? RecentDays << daysLater : 0;
  }

  void Read(const IInventoryItem& item);
  ItemProperties Save() const;
};

struct ShopPersistentData {
  static constexpr const char* ItemID = "ShopSave";
  int CurrentOfferIndex = 0;
  OrderedMap<std::string, std::int64_t> Cooldowns;  // time at which each cooldown ends, by ware
  OrderedMap<std::string, int> PurchasesCount, AdViewCount;  // numbers by ware

  static void Describe(TypeBuilder<ShopPersistentData>& type);
  void Read(const IInventoryItem& item);
  ItemProperties Save() const;
};

// Values by name, for all other systems. Only those that are not sent yet: all others are read from the outbox and the
// item, and saving them again would undo what another game of the player has written meanwhile.
struct KeyValuePersistentData {
  static constexpr const char* ItemID = "KeyValueSave";
  Entries<std::string> RawDictionary;
  Entries<double> Times;  // at which the values were set: of two devices' values, the newer one counts

  void Read(const IInventoryItem&) {}
  ItemProperties Save() const { return {RawDictionary, Times}; }
};

struct SavedItem {
  std::string Id;  // id of the item that holds the record; empty: there is no such item, and nothing is saved
  bool Dirty = false;  // changed since it was last sent
  double NextSave = 0;  // real time before which the record is only saved if the game ends
  ItemProperties Known;  // what the backend holds once it has booked all that this game has sent
};

template <class T>
struct CustomMetaDataInfo : SavedItem {
  T Data;

  void Read(const IInventoryItem& item) {
    Data = {};
    Data.Read(item);
    Dirty = false;
    Known = Data.Save();
    for (auto& [key, value] : Known.Strings) value = item.StringProperty(key).value_or("");
    for (auto& [key, value] : Known.Numbers) value = item.NumericProperty(key).value_or(0);
  }
  // The backend refuses the change if another device has altered the record.
  void WriteTo(services::Change& change) {
    if (Id.empty()) return;
    ItemProperties now = Data.Save();
    change.Was.emplace_back(Id, std::exchange(Known, now));
    change.Updates.emplace_back(Id, std::move(now));
  }
};

}  // namespace Vantor::CustomMetaData
