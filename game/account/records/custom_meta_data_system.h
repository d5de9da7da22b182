#pragma once
#include "framework/objects/scene_singleton.h"
#include "game/account/records/saved_records.h"
#include "services/backend/inventory_system.h"

namespace Vantor::CustomMetaData {

// Keeps the game's own records on the backend. Change a record in place and mark it: all that are marked are sent
// together at the end of the frame. Marking costs nothing.
class CustomMetaDataSystem final : public SceneSingleton<CustomMetaDataSystem> {
 public:
  static void Describe(TypeBuilder<CustomMetaDataSystem>& type);
  static constexpr const char* HIGH_SCORE_KEY = "highscore";

  // Each is there from the beginning and stays in its place, empty until it is synced.
  DailyQuestsPersistentData& DailyQuests() { return DailyQuests_.Data; }
  BattlePassPersistentData& BattlePass() { return BattlePass_.Data; }
  DailyLoginStreakPersistentData& DailyLoginStreak() { return DailyLoginStreak_.Data; }
  ShopPersistentData& Shop() { return Shop_.Data; }

  void SaveDailyQuestsData() { DailyQuests_.Dirty = true; }
  void SaveBattlePassData() { BattlePass_.Dirty = true; }
  void SaveDailyLoginStreak() { DailyLoginStreak_.Dirty = true; }
  void SaveShopData() { Shop_.Dirty = true; }
  // What is marked travels with this change: both are done, or neither. Whoever sends it takes back what he has written
  // if it is refused, and marks it again.
  void MoveInto(Change& change);
  void MarkAll();  // for whom a change was refused: others may have marked something that went with it

  // Values by name. What is missing or of another kind gives the default. One that only another device of the player
  // has written is known from the next refresh on.
  bool HasKey(std::string_view key) const { return FindValue(key).has_value(); }
  int GetInt(std::string_view key, int defaultValue = 0) const;
  float GetFloat(std::string_view key, float defaultValue = 0) const;
  std::string GetString(std::string_view key, std::string defaultValue = {}) const;
  void SetInt(std::string_view key, int value) { SetString(key, std::to_string(value)); }
  void SetFloat(std::string_view key, float value);
  void SetString(std::string_view key, std::string value);

  // For the start, one after the other. Both fail when the backend does; then they may be called again.
  Task<> GrantCustomMetaDataItems(bool needRefresh);  // one item for each record that the player has none for
  Task<> SyncCustomMetaData(bool needRefresh);
  bool Synced() const { return Synced_; }

  void OnLateUpdate() override;
  void OnApplicationQuit() override;

 private:
  std::optional<std::string> FindValue(std::string_view key) const;
  template <class T>
  struct CustomMetaDataInfo {
    std::string Id;  // of the item; empty: there is none, nothing is saved
    T Data;
    bool Dirty = false;
  };
  template <class F>
  void ForEachRecord(F call);
  void Save();
  Entries<ItemProperties> Changes();  // since they were last asked for
  Task<> Send(Entries<ItemProperties> updates);

  CustomMetaDataInfo<DailyQuestsPersistentData> DailyQuests_;
  CustomMetaDataInfo<BattlePassPersistentData> BattlePass_;
  CustomMetaDataInfo<DailyLoginStreakPersistentData> DailyLoginStreak_;
  CustomMetaDataInfo<ShopPersistentData> Shop_;
  CustomMetaDataInfo<KeyValuePersistentData> KeyValue_;
  bool Synced_ = false, Sending_ = false;
};

}  // namespace Vantor::CustomMetaData
