/*
 * Ties five records in memory to inventory items and sends their changes to the backend through an
 * outbox. At the start missing items are granted, then the sync gives each record its item's
 * instance id, without which it is not saved. From then on a Dirty mark is enough: the end of the
 * frame gathers the marked records into one change, and most refusals mark them again. Values by
 * name leave memory once they are sent, so lookups go on to the outbox and the inventory.
 */
#include "game/account/records/custom_meta_data_system.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/shared_records.h"
#include "game/server_clock.h"
#include "services/backend/backend_error.h"
#include "services/backend/outbox.h"

namespace Vantor::CustomMetaData {

// Throws before the inventory is initialized. The purpose completes the error message, so pass a
// phrase that fits after "Cannot".
static InventorySystem& Inventory(const char* purpose) {
  auto& inventory = Services().Resolve<InventorySystem>();
  if (!inventory.IsInitialized())
    throw InvalidOperation(Format("[CustomMetaDataSystem] Inventory not initialized. Cannot {0}.", purpose));
  return inventory;
}

// Matches Id(), which several items can share, and not the instance id that records keep after the
// sync. Null if there is none.
static ItemPtr ItemOf(const InventorySystem& inventory, std::string_view id) {  // the first one if there are several
  const auto found = std::ranges::find_if(inventory.Items(), [&](const ItemPtr& item) { return item->Id() == id; });
  return found == inventory.Items().end() ? nullptr : *found;
}

void CustomMetaDataSystem::Describe(TypeBuilder<CustomMetaDataSystem>&) {}

// The records differ in type, so the call must be generic. A record left out here would be neither
// granted, synced nor saved.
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
    // The parameter serves only to deduce T, whose ItemID names the item. If just the shop's item
    // is missing, the result is that one id with amount 1.
    ForEachRecord([&]<class T>(CustomMetaDataInfo<T>&) {
      if (!ItemOf(owned, T::ItemID)) missing.emplace_back(T::ItemID, 1);
    });
    return missing;
  });
}

Task<> CustomMetaDataSystem::SyncCustomMetaData(bool needRefresh) {
  InventorySystem& inventory = Inventory("sync custom metadata");
  // The outbox may hold records of the last game, which give way to those of other devices.
  co_await Services().Resolve<NakamaSystem>().Outbox().WaitForLastGame();
  // Taken before the refresh, so that an update booked while it runs is still laid over the items,
  // even if they were read before the booking.
  const nlohmann::ordered_json unbooked = UnbookedUpdates();
  if (needRefresh) co_await inventory.Refresh();
  ForEachRecord([&](auto& record) {
    const ItemPtr item = ItemOf(inventory, record.Data.ItemID);
    // Leaves this record as it is and goes on with the others. On a first sync its Id stays empty,
    // and Save passes over it.
    if (!item) return LogError(std::string("[CustomMetaDataSystem] Couldn't find item ") + record.Data.ItemID);
    record.Id = item->InstanceId();
    record.Read(WithUpdates(*item, unbooked));
  });
  // Only the first sync to get this far registers the observer; later ones just read the records
  // again. If the refresh throws, Synced_ is still false.
  if (std::exchange(Synced_, true)) co_return;
  inventory.Observe(this, &CustomMetaDataSystem::FollowOtherDevices);
}

// Changes of this game that are not booked yet are newer than what the inventory holds, unless that is of a later day.
void CustomMetaDataSystem::FollowOtherDevices(InventorySystem& inventory) {
  const nlohmann::ordered_json unbooked = UnbookedUpdates();
  // A video in the outbox may be based on the shop's record before a purchase that is booked by now.
  const bool isShopAhead = Shop_->IsBuying() || unbooked.contains(Shop_->Id);
  ForEachRecord([&]<class T>(CustomMetaDataInfo<T>& record) {
    // Reading a Dirty record would overwrite changes that have not been sent.
    if (record.Dirty || (isShopAhead && std::is_same_v<T, ShopPersistentData>)) return;
    if (const ItemPtr item = inventory.FindItem(record.Id)) record.Read(WithUpdates(*item, unbooked));
  });
}

// ---- saving ----

void CustomMetaDataSystem::OnLateUpdate() { Save(false); }
void CustomMetaDataSystem::OnApplicationQuit() { Save(true); }

void CustomMetaDataSystem::Save(bool isLastTime) {
  std::vector<SavedItem*> records;
  Change saved;  // has an update for each of them, in the same order
  ForEachRecord([&](auto& record) {
    // When the game ends, the waiting time is ignored, as no later frame would send the record.
    // One without an Id keeps its Dirty mark.
    if (!record.Dirty || record.Id.empty() || (!isLastTime && Time::Real() < record.NextSave)) return;
    // Cleared before sending, so that a change made while the answer is awaited marks the record
    // anew and is not lost.
    record.Dirty = false;
    record.WriteTo(saved);
    records.push_back(&record);
  });
  if (!records.empty()) Send(std::move(records), std::move(saved));
}

// The outbox keeps the records until they are booked, also beyond the end of the game.
Task<> CustomMetaDataSystem::Send(std::vector<SavedItem*> records, Change saved) {
  constexpr double WhileUnanswered = 2, AfterRefusal = 60;  // seconds until a record's next save
  // Must come before the values are cleared below, or a lookup in between would find neither the
  // new value in memory nor in the outbox. The change itself is kept, because a refusal needs its
  // Was and Updates.
  const Task<> booked = Services().Resolve<NakamaSystem>().ApplySurely(saved);
  if (std::ranges::find(records, &KeyValue_) != records.end()) {  // FindValue reads them out of the outbox now
    KeyValue_.Data = {};
    KeyValue_.Known = {};
  }
  // A record that changes again meanwhile is not sent every frame: it waits for the answer, which
  // sets NextSave to 0, or for two seconds if none comes.
  for (SavedItem* const record : records) record->NextSave = Time::Real() + WhileUnanswered;
  try {
    co_await booked;
    for (SavedItem* const record : records) record->NextSave = 0;
  } catch (const services::BackendError& refused) {
    // Nothing is marked Dirty here, so an outdated update is not sent again.
    if (refused.Status == services::BackendError::Outdated) co_return;
    LogException(std::current_exception(), "[CustomMetaDataSystem] The records are not saved yet");
    for (std::size_t i = 0; i < records.size(); ++i) {
      if (records[i] == &KeyValue_) {
        PutBackValues(saved.Updates[i].second, saved.Was[i].second);
      } else {
        // Back to the state the refused update started from, since the backend did not take the
        // newer one. Data keeps the player's changes.
        records[i]->Known = saved.Was[i].second;
      }
      // Three refused records become due after 60, 61 and 62 seconds.
      records[i]->Dirty = true;
      // A second apart, so that each goes alone: the backend may have refused all for the sake of one.
      records[i]->NextSave = Time::Real() + AfterRefusal + static_cast<double>(i);
    }
  }
}

void CustomMetaDataSystem::SaveDailyLoginStreak() {
  Log("[CustomMetaDataSystem] set dirty daily login called");
  DailyLoginStreak_.Dirty = true;
}
// The caller has to send the change: with Dirty cleared, the end of the frame no longer saves the
// record.
void CustomMetaDataSystem::SaveDailyLoginStreakWith(Change& login) {
  DailyLoginStreak_.Dirty = false;
  DailyLoginStreak_.WriteTo(login);
}

// ---- values by name ----

InventoryItem CustomMetaDataSystem::SentValues() const {
  const ItemPtr item = Services().Resolve<InventorySystem>().FindItem(KeyValue_.Id);
  // Without an item the result is empty, so lookups find nothing and callers get their defaults.
  return item ? WithUpdates(*item, UnbookedUpdates()) : InventoryItem({});
}
// Goes from newest to oldest. A score set in this frame is found in RawDictionary, after the save
// in the outbox's updates, and once booked in the inventory item.
std::optional<std::string> CustomMetaDataSystem::FindValue(std::string_view key) const {
  const std::string* const value = Lookup(KeyValue_.Data.RawDictionary, key);
  return value ? *value : SentValues().StringProperty(key);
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
// Does not touch the values in memory; the new value exists only in the change. Was carries the
// value known now, for the backend to compare.
void CustomMetaDataSystem::WriteWith(Change& change, std::string_view key, std::string value) const {
  if (KeyValue_.Id.empty()) return;
  change.Was.emplace_back(KeyValue_.Id, ItemProperties{.Strings = {{std::string(key), GetString(key)}}});
  change.Updates.emplace_back(KeyValue_.Id, ItemProperties{.Strings = {{std::string(key), std::move(value)}}});
}
// The newest of each value stays.
void CustomMetaDataSystem::PutBackValues(const ItemProperties& refused, const ItemProperties& was) {
  // Built on an empty item and not on the inventory's, whose values are older than the refused
  // ones and must not keep them out.
  const InventoryItem newer = WithUpdates(InventoryItem({.InstanceId = KeyValue_.Id}), UnbookedUpdates());
  for (const auto& [key, value] : refused.Strings) {
    // If "a" and "b" were refused and "a" has been set again since, only "b" returns.
    if (newer.StringProperty(key) || Lookup(KeyValue_.Data.RawDictionary, key)) continue;
    Put(KeyValue_.Data.RawDictionary, key, value);
    // Relies on each string having a number under the same key, both in the refused update and in
    // the earlier state.
    Put(KeyValue_.Data.Times, key, *Lookup(refused.Numbers, key));
    Put(KeyValue_.Known.Strings, key, *Lookup(was.Strings, key));
    Put(KeyValue_.Known.Numbers, key, *Lookup(was.Numbers, key));
  }
}
void CustomMetaDataSystem::SetString(std::string_view key, std::string value) {
  // Only the first change since the last send notes what was known. With 10 sent, then 20 and 30
  // set, Known stays 10 while the value becomes 30; noting 20 would name a state the backend never
  // had.
  if (!Lookup(KeyValue_.Data.RawDictionary, key)) {
    const InventoryItem sent = SentValues();
    Put(KeyValue_.Known.Strings, key, sent.StringProperty(key).value_or(""));
    Put(KeyValue_.Known.Numbers, key, sent.NumericProperty(key).value_or(0));
  }
  Put(KeyValue_.Data.RawDictionary, key, std::move(value));
  Put(KeyValue_.Data.Times, key, static_cast<double>(Progression::ServerClock::CurrentTime()));
  KeyValue_.Dirty = true;
}

}  // namespace Vantor::CustomMetaData
