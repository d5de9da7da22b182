#include "game/account/records/custom_meta_data_system.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "engine/text/guid.h"
#include "engine/text/numbers.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/shared_records.h"
#include "services/backend/answers.h"
#include "services/backend/backend_error.h"
#include "services/backend/outbox.h"

namespace Vantor::CustomMetaData {

static InventorySystem& Inventory(const char* purpose) {
  auto& inventory = Services().Resolve<InventorySystem>();
  if (!inventory.IsInitialized())
    throw InvalidOperation(Format("[CustomMetaDataSystem] Inventory not initialized. Cannot {0}.", purpose));
  return inventory;
}

static ItemPtr ItemOf(const InventorySystem& inventory, std::string_view id) {  // the first one if there are several
  const auto found = std::ranges::find_if(inventory.Items(), [&](const ItemPtr& item) { return item->Id() == id; });
  return found == inventory.Items().end() ? nullptr : *found;
}

void CustomMetaDataSystem::Describe(TypeBuilder<CustomMetaDataSystem>&) {}

template <class F>
void CustomMetaDataSystem::ForEachRecord(F call) {
  call(DailyQuests_);
  call(BattlePass_);
  call(DailyLoginStreak_);
  call(*Shop_);
  call(KeyValue_);
}

// ---- the start ----

Task<> CustomMetaDataSystem::GrantCustomMetaDataItems(bool needRefresh) {
  InventorySystem& inventory = Inventory("grant custom metadata items");
  if (needRefresh) co_await inventory.Refresh();
  co_await inventory.GrantMissing([this](const InventorySystem& owned) {
    Amounts missing;
    ForEachRecord([&]<class T>(CustomMetaDataInfo<T>&) {
      if (!ItemOf(owned, T::ItemID)) missing.emplace_back(T::ItemID, 1);
    });
    return missing;
  });
}

Task<> CustomMetaDataSystem::SyncCustomMetaData(bool needRefresh) {
  InventorySystem& inventory = Inventory("sync custom metadata");
  // The outbox may hold records of the last game. If the backend's older ones were read, the next save would undo them.
  co_await Services().Resolve<NakamaSystem>().Outbox().WaitForLastGame();
  const nlohmann::ordered_json unbooked = UnbookedUpdates();
  if (needRefresh) co_await inventory.Refresh();
  ForEachRecord([&](auto& record) {
    const ItemPtr item = ItemOf(inventory, record.Data.ItemID);
    if (!item) return LogError(std::string("[CustomMetaDataSystem] Couldn't find item ") + record.Data.ItemID);
    record.Id = item->InstanceId();
    record.Read(WithUpdates(*item, unbooked));
  });
  if (!std::exchange(Synced_, true)) Shop_->FollowOtherDevices();
}

// ---- saving ----

// One save at a time, each with the latest state, so that an old state never replaces a newer one.
void CustomMetaDataSystem::OnLateUpdate() {
  if (Synced_ && sending_.empty()) Save();
}
void CustomMetaDataSystem::Save() {
  if (Entries<ItemProperties> updates = Changes(); !updates.empty()) Send(std::move(updates));
}

// After quitting nothing retries, so records whose save is still running are sent again, too.
void CustomMetaDataSystem::OnApplicationQuit() {
  if (!Synced_) return;
  ForEachRecord([&](auto& record) { record.Dirty = record.Dirty || Lookup(sending_, record.Id); });
  auto& server = Services().Resolve<NakamaSystem>();
  auto requests = nlohmann::ordered_json::array();
  for (const auto& [id, record] : Changes()) {  // each by itself, so that a refused one costs no other
    Change change{.Updates = {{id, record}}};
    BaseOnKnownRecords(change);
    requests.push_back(server.Prepare(change));
  }
  if (!requests.empty()) server.Outbox().TakeOver(requests);
}

Entries<ItemProperties> CustomMetaDataSystem::Changes() {
  Entries<ItemProperties> updates;
  ForEachRecord([&](auto& record) {
    if (!std::exchange(record.Dirty, false) || record.Id.empty()) return;
    ItemProperties saved = record.Data.Save();
    const ItemPtr item = Inventory("save the records").FindItem(record.Id);
    if (!item || !HoldsLaterDay(*item, saved.Strings)) updates.emplace_back(record.Id, std::move(saved));
  });
  return updates;
}

void CustomMetaDataSystem::SaveDailyLoginStreak() {
  Log("[CustomMetaDataSystem] set dirty daily login called");
  DailyLoginStreak_.Dirty = true;
}
void CustomMetaDataSystem::SaveDailyLoginStreakWith(Change& login) {
  DailyLoginStreak_.Dirty = false;
  if (DailyLoginStreak_.Id.empty()) return;
  login.Updates.emplace_back(DailyLoginStreak_.Id, DailyLoginStreak_.Data.Save());
  BaseOnKnownRecords(login);
}

Task<> CustomMetaDataSystem::Send(Entries<ItemProperties> updates) {
  // Seconds until the next try: not few, because NakamaSystem loads purse and items again after each failure.
  constexpr double AfterOutage = 15, AfterRefusal = 60;
  double pause = 0;
  sending_ = updates;
  try {
    co_await Inventory("save custom metadata").Update(updates);
    if (const ItemProperties* const values = Lookup(updates, KeyValue_.Id)) KeyValue_.Data.Forget(values->Strings);
  } catch (const Cancelled&) {
    throw;
  } catch (const services::Unreachable&) {  // no fault: the records wait for the connection
    pause = AfterOutage;
  } catch (const std::exception& error) {
    LogException(std::current_exception(), "[CustomMetaDataSystem] The records are not saved yet");
    const auto* const refused = dynamic_cast<const services::BackendError*>(&error);
    pause = refused && refused->IsFinal() ? AfterRefusal : AfterOutage;
  }
  if (pause > 0) {
    ForEachRecord([&](auto& record) {
      if (Lookup(updates, record.Id)) record.Dirty = true;
    });
    co_await RealSeconds(pause);
  }
  sending_.clear();
}

// ---- values by name ----

std::optional<std::string> CustomMetaDataSystem::FindValue(std::string_view key) const {
  if (const std::string* const value = Lookup(KeyValue_.Data.RawDictionary, key)) return *value;
  const auto* const inventory = KeyValue_.Id.empty() ? nullptr : ServiceLocator::Find<InventorySystem>();
  const ItemPtr item = inventory ? inventory->FindItem(KeyValue_.Id) : nullptr;
  if (!item) return std::nullopt;
  std::optional<std::string> value = item->StringProperty(key);
  Services().Resolve<NakamaSystem>().Outbox().EachWaiting(NakamaSystem::ChangeMade, [&](const auto& change) {
    const auto& updates = change.at("updates");
    const auto record = updates.find(KeyValue_.Id);
    if (record != updates.end() && record->at("strings").contains(key)) value = record->at("strings")[key];
  });
  return value;
}
std::string CustomMetaDataSystem::GetString(std::string_view key, std::string defaultValue) const {
  return FindValue(key).value_or(std::move(defaultValue));
}
int CustomMetaDataSystem::GetInt(std::string_view key, int defaultValue) const {
  return ParseNumber<int>(GetString(key)).value_or(defaultValue);
}
float CustomMetaDataSystem::GetFloat(std::string_view key, float defaultValue) const {
  return ParseNumber<float>(GetString(key)).value_or(defaultValue);
}
void CustomMetaDataSystem::SetFloat(std::string_view key, float value) { SetString(key, RoundTrip(value)); }
void CustomMetaDataSystem::WriteWith(Change& change, std::string_view key, std::string value) const {
  if (KeyValue_.Id.empty()) return;
  change.Was.emplace_back(KeyValue_.Id, ItemProperties{.Strings = {{std::string(key), GetString(key)}}});
  change.Updates.emplace_back(KeyValue_.Id, ItemProperties{.Strings = {{std::string(key), std::move(value)}}});
}
void CustomMetaDataSystem::SetString(std::string_view key, std::string value) {
  Put(KeyValue_.Data.RawDictionary, key, std::move(value));
  KeyValue_.Dirty = true;
}

}  // namespace Vantor::CustomMetaData
