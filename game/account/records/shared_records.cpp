#include "game/account/records/shared_records.h"

#include <algorithm>
#include <array>
#include <nlohmann/json.hpp>

#include "engine/text/numbers.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/saved_records.h"
#include "game/account/records/shop_record.h"
#include "game/server_clock.h"
#include "services/backend/answers.h"
#include "services/backend/inventory_system.h"
#include "services/backend/nakama_system.h"
#include "services/backend/outbox.h"

namespace Vantor::CustomMetaData {

using nlohmann::ordered_json;
using services::EntriesFrom;

ordered_json UnbookedUpdates() {
  ordered_json updates;
  Services().Resolve<NakamaSystem>().Outbox().EachWaiting(
      NakamaSystem::ChangeMade, [&](const ordered_json& change) { updates.merge_patch(change.at("updates")); });
  return updates;
}

bool HoldsLaterDay(const IInventoryItem& record, const Entries<std::string>& own) {
  static constexpr std::array Days = {DailyQuestsPersistentData::DayKey, DailyLoginStreakPersistentData::DayKey};
  const std::int64_t latest = Progression::ServerClock::CurrentTime() + 86400;  // later ones come from a wrong clock
  return std::ranges::any_of(Days, [&](const char* key) {
    const std::string* const text = Lookup(own, key);
    const std::int64_t day = text ? ParseNumber<std::int64_t>(*text).value_or(0) : 0;  // 0: no day, as after a reset
    const std::int64_t held = ParseNumber<std::int64_t>(record.StringProperty(key).value_or("")).value_or(0);
    return day > 0 && held > day && held <= latest;
  });
}

InventoryItem WithUpdates(const IInventoryItem& record, const ordered_json& updates) {
  ItemProperties properties = record.Properties();
  if (updates.contains(record.InstanceId())) {
    const auto& update = updates[record.InstanceId()];
    const auto strings = EntriesFrom<std::string>(update.at("strings"));
    if (HoldsLaterDay(record, strings)) return InventoryItem({.Properties = std::move(properties)});
    for (const auto& [key, value] : strings) Put(properties.Strings, key, value);
    for (const auto& [key, value] : EntriesFrom<double>(update.at("numbers"))) Put(properties.Numbers, key, value);
  }
  return InventoryItem({.Properties = std::move(properties)});
}

static bool HoldsOtherQuestsOfThatDay(const IInventoryItem& record, const Entries<std::string>& own) {
  DailyQuestsPersistentData theirs, ours;
  theirs.Read(record);
  ours.Read(InventoryItem({.Properties = {.Strings = own}}));
  return theirs.NextDailyResetTime == ours.NextDailyResetTime && theirs.CurrentDailyQuests != ours.CurrentDailyQuests;
}

// The shop's record is left out: purchases and videos say themselves what they are based on.
void BaseOnKnownRecords(Change& change) {
  const ordered_json unbooked = UnbookedUpdates();
  for (const auto& [id, written] : change.Updates) {
    const ItemPtr record = Services().Resolve<InventorySystem>().FindItem(id);
    if (!record || record->Id() == ShopPersistentData::ItemID) continue;
    const InventoryItem latest = WithUpdates(*record, unbooked);
    ItemProperties known;
    for (const auto& [key, value] : written.Strings)
      known.Strings.emplace_back(key, latest.StringProperty(key).value_or(""));
    change.Was.emplace_back(id, std::move(known));
  }
}

// Whether a record that another device has altered meanwhile stays.
static bool Stays(const IInventoryItem& record, const ordered_json& written, bool hasWaited) {
  const auto own = EntriesFrom<std::string>(written);
  if (record.Id() == BattlePassPersistentData::ItemID) return hasWaited;
  if (record.Id() == DailyQuestsPersistentData::ItemID)
    return HoldsLaterDay(record, own) || HoldsOtherQuestsOfThatDay(record, own);
  constexpr const char* Day = DailyLoginStreakPersistentData::DayKey;
  const std::string* const day = Lookup(own, Day);
  return !day || HoldsLaterDay(record, own) || record.StringProperty(Day) == *day;
}

bool BaseAnew(ordered_json& request, const ordered_json& items, bool hasWaited) {
  if (ShopRecord::CountVideoAnew(request, items)) return true;
  if (!request.at("currencies").empty()) return false;  // what is paid for is done as a whole or not at all
  auto &was = request.at("was"), &updates = request.at("updates");
  for (const auto& item : items) {
    const std::string id = item.at("instance");
    if (!was.contains(id) || !updates.contains(id)) continue;
    const ItemPtr record = services::ItemFrom(item);
    const bool holdsValues = record->Id() == KeyValuePersistentData::ItemID;
    auto& written = updates[id]["strings"];
    bool isAltered = false;
    for (const auto& [key, value] : was[id]["strings"].items()) {
      const ordered_json now = record->StringProperty(key).value_or("");
      if (now == value) continue;
      if (holdsValues && hasWaited) written.erase(key);
      value = now;
      isAltered = true;
    }
    if (isAltered && (holdsValues ? written.empty() : Stays(*record, written, hasWaited))) updates.erase(id);
  }
  return !updates.empty();
}

}  // namespace Vantor::CustomMetaData
