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

static bool HoldsLaterDay(const IInventoryItem& record, const Entries<std::string>& own) {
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

// Whether another device has chosen other quests for that day, or quests for a later one.
static bool HoldsQuestsOfThatDay(const IInventoryItem& record, const Entries<std::string>& own) {
  DailyQuestsPersistentData theirs, ours;
  theirs.Read(record);
  ours.Read(InventoryItem({.Properties = {.Strings = own}}));
  return HoldsLaterDay(record, own) ||
         (theirs.NextDailyResetTime == ours.NextDailyResetTime && theirs.CurrentDailyQuests != ours.CurrentDailyQuests);
}

// The days that two devices have counted, as one streak if none is missing between them.
static ordered_json Joined(const IInventoryItem& record, const ordered_json& written) {
  constexpr std::int64_t Day = 86400;
  DailyLoginStreakPersistentData earlier, later;
  earlier.Read(record);
  later.Read(InventoryItem({.Properties = {.Strings = EntriesFrom<std::string>(written)}}));
  if (earlier.LastLoginTimestamp > Progression::ServerClock::CurrentTime()) return written;  // from a wrong clock
  if (earlier.LastLoginTimestamp > later.LastLoginTimestamp) std::swap(earlier, later);
  const auto begin = [](const auto& days) { return days.LastLoginTimestamp - (days.CurrentStreak - 1) * Day; };
  if (begin(later) <= earlier.LastLoginTimestamp + Day)
    later.CurrentStreak += static_cast<int>(std::max<std::int64_t>(0, begin(later) - begin(earlier)) / Day);
  if (earlier.FirstLoginTimestamp > 0)
    later.FirstLoginTimestamp = std::min(earlier.FirstLoginTimestamp, later.FirstLoginTimestamp);
  return services::ToJson(later.Save().Strings);
}

bool BaseAnew(ordered_json& request, const ordered_json& items, bool hasWaited) {
  if (ShopRecord::CountVideoAnew(request, items)) return true;
  if (!request.at("currencies").empty()) return false;  // what is paid for is done as a whole or not at all
  auto &was = request.at("was"), &updates = request.at("updates");
  for (const auto& item : items) {
    const std::string id = item.at("instance");
    if (!was.contains(id) || !updates.contains(id)) continue;
    const ItemPtr record = services::ItemFrom(item);
    const std::string& kind = record->Id();
    const bool isMerged = kind == KeyValuePersistentData::ItemID || kind == BattlePassPersistentData::ItemID;
    auto& written = updates[id]["strings"];
    bool isAltered = false;
    for (const auto& [key, value] : was[id]["strings"].items()) {
      const ordered_json now = record->StringProperty(key).value_or("");
      if (now == value) continue;
      if (isMerged && (hasWaited || written.value(key, ordered_json()) == value)) written.erase(key);
      value = now;
      isAltered = true;
    }
    if (!isAltered) continue;
    if (kind == DailyLoginStreakPersistentData::ItemID) {
      written = Joined(*record, written);
    } else if (kind == DailyQuestsPersistentData::ItemID
                   ? HoldsQuestsOfThatDay(*record, EntriesFrom<std::string>(written))
                   : !isMerged || written.empty()) {
      updates.erase(id);
    }
  }
  return !updates.empty();
}

}  // namespace Vantor::CustomMetaData
