#pragma once
#include <optional>

#include "framework/objects/scene_singleton.h"
#include "game/account/records/saved_records.h"
#include "game/account/records/shop_record.h"
#include "services/backend/inventory_system.h"

namespace Vantor::CustomMetaData {

// Saves the game's own records on the backend. Change a record in place, then mark it by its Save method: it is saved
// at the end of the frame.
class CustomMetaDataSystem final : public SceneSingleton<CustomMetaDataSystem> {
 public:
  static void Describe(TypeBuilder<CustomMetaDataSystem>& type);
  static constexpr const char* HIGH_SCORE_KEY = "highscore";

  // These references stay valid. The records are empty until they are synced.
  DailyQuestsPersistentData& DailyQuests() { return DailyQuests_.Data; }
  BattlePassPersistentData& BattlePass() { return BattlePass_.Data; }
  DailyLoginStreakPersistentData& DailyLoginStreak() { return DailyLoginStreak_.Data; }
  ShopPersistentData& Shop() { return Shop_->Data; }

  void SaveDailyQuestsData() { DailyQuests_.Dirty = true; }
  void SaveBattlePassData() { BattlePass_.Dirty = true; }
  void SaveDailyLoginStreak();
  void SaveShopData() { Shop_->Dirty = true; }
  // For purchases and videos, which must not undo what another device has changed.
  CustomMetaData::ShopRecord& ShopRecord() { return *Shop_; }
  void SaveDailyLoginStreakWith(Change& login);  // instead of at the end of the frame

  // Values by name. A missing value, or one of the wrong type, gives the default. Values written by another device
  // appear after the next refresh.
  bool HasKey(std::string_view key) const { return FindValue(key).has_value(); }
  int GetInt(std::string_view key, int defaultValue = 0) const;
  float GetFloat(std::string_view key, float defaultValue = 0) const;
  std::string GetString(std::string_view key, std::string defaultValue = {}) const;
  void SetInt(std::string_view key, int value) { SetString(key, std::to_string(value)); }
  void SetFloat(std::string_view key, float value);
  void SetString(std::string_view key, std::string value);
  // Lets a change that is paid for write a value, too. The backend refuses all of it if another game has written one
  // that this game does not know. Does nothing if there is no item to save values in.
  void WriteWith(Change& change, std::string_view key, std::string value) const;

  // For the start of the game: call the first, then the second. Both throw the backend's errors, and can be called
  // again.
  Task<> GrantCustomMetaDataItems(bool needRefresh);  // grants the items that hold the records, if missing
  Task<> SyncCustomMetaData(bool needRefresh);
  bool Synced() const { return Synced_; }

  void OnLateUpdate() override;
  void OnApplicationQuit() override;

 private:
  InventoryItem SentValues() const;  // those of the backend, and what the outbox still holds
  std::optional<std::string> FindValue(std::string_view key) const;
  template <class F>
  void ForEachRecord(F call);
  void FollowOtherDevices(InventorySystem& inventory);
  void Save(bool isLastTime);
  Task<> Send(std::vector<SavedItem*> records, Change saved);
  void PutBackValues(const ItemProperties& refused, const ItemProperties& was);

  CustomMetaDataInfo<DailyQuestsPersistentData> DailyQuests_;
  CustomMetaDataInfo<BattlePassPersistentData> BattlePass_;
  CustomMetaDataInfo<DailyLoginStreakPersistentData> DailyLoginStreak_;
  Owned<CustomMetaData::ShopRecord> Shop_ = MakeOwned<CustomMetaData::ShopRecord>();
  CustomMetaDataInfo<KeyValuePersistentData> KeyValue_;
  bool Synced_ = false;
};

}  // namespace Vantor::CustomMetaData
