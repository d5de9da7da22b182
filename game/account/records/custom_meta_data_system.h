#pragma once
#include <functional>
#include <map>
#include <optional>

#include "engine/data/event.h"
#include "framework/objects/scene_singleton.h"
#include "game/account/records/saved_records.h"
#include "services/backend/inventory_system.h"

namespace Vantor::CustomMetaData {

// Saves the game's own records on the backend. Change a record in place, then mark it by its Save method: all marked
// records are sent together at the end of the frame.
class CustomMetaDataSystem final : public SceneSingleton<CustomMetaDataSystem> {
 public:
  static void Describe(TypeBuilder<CustomMetaDataSystem>& type);
  static constexpr const char* HIGH_SCORE_KEY = "highscore";

  // These references stay valid. The records are empty until they are synced.
  DailyQuestsPersistentData& DailyQuests() { return DailyQuests_.Data; }
  BattlePassPersistentData& BattlePass() { return BattlePass_.Data; }
  DailyLoginStreakPersistentData& DailyLoginStreak() { return DailyLoginStreak_.Data; }
  ShopPersistentData& Shop() { return Shop_.Data; }

  void SaveDailyQuestsData() { DailyQuests_.Dirty = true; }
  void SaveBattlePassData() { BattlePass_.Dirty = true; }
  void SaveDailyLoginStreak() { DailyLoginStreak_.Dirty = true; }
  void SaveShopData() { Shop_.Dirty = true; }
  // Lets a purchase change the shop's record, too: both are booked or neither. The backend refuses a purchase that is
  // based on an old record, as another device may hold.
  void BeginPurchase(Change& purchase, const std::function<void()>& mark);  // `mark` changes the record
  enum class PurchaseEnd { Booked, Refused, Unanswered };
  void EndPurchase(PurchaseEnd end);  // undoes the marks of a purchase that is not booked
  // After a purchase without an answer or a refused video, until the backend has told what it holds.
  bool IsShopDataInDoubt() const { return isShopInDoubt_; }
  Event<> ShopDoubtChanged;
  // For changes of the shop's record that may come at any time. Gives what the outbox is to send, maybe long
  // afterwards. If another device has changed the record by then, `change` is called again on the newer one.
  Change ChangeShopData(std::function<void()> change);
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
  std::optional<std::string> FindValue(std::string_view key) const;
  template <class T>
  struct CustomMetaDataInfo {
    std::string Id;  // id of the item that holds the record; empty: there is no such item, and nothing is saved
    T Data;
    bool Dirty = false;

    void Read(const services::IInventoryItem& item) {
      Data = {};
      Data.Read(item);
      Dirty = false;
    }
  };
  template <class F>
  void ForEachRecord(F call);
  void Save();
  Entries<ItemProperties> Changes();  // returns the marked records, and unmarks them
  Task<> Send(Entries<ItemProperties> updates);
  void WriteShopData(Change& change);
  Task<> FindOutShopData();
  void OnInventoryChanged(InventorySystem& inventory);
  void ReadShopData(const services::IInventoryItem& item);
  Task<> ChangeShopDataAnew(std::string request);

  CustomMetaDataInfo<DailyQuestsPersistentData> DailyQuests_;
  CustomMetaDataInfo<BattlePassPersistentData> BattlePass_;
  CustomMetaDataInfo<DailyLoginStreakPersistentData> DailyLoginStreak_;
  CustomMetaDataInfo<ShopPersistentData> Shop_;
  CustomMetaDataInfo<KeyValuePersistentData> KeyValue_;
  struct ShopRecord {
    ShopPersistentData Data;
    ItemProperties Known;
  };
  std::optional<ShopRecord> shopBeforePurchase_;  // null: no purchase is being asked
  ItemProperties shopKnown_;  // what the backend holds once it has booked all that this game has sent
  std::map<std::string, std::function<void()>> shopChanges_;  // what this game has given to the outbox, by request id
  Entries<ItemProperties> sending_;  // records that are being saved
  bool Synced_ = false, isShopInDoubt_ = false;
};

}  // namespace Vantor::CustomMetaData
