#include "game/account/records/shared_records.h"

#include <algorithm>
#include <array>
#include <bit>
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

// Whether another device has saved a later day, or season, than that of `own`.
static bool HoldsLaterDay(const IInventoryItem& record, const Entries<std::string>& own) {
  static constexpr std::array Days = {DailyQuestsPersistentData::DayKey, DailyLoginStreakPersistentData::DayKey,
                                      BattlePassPersistentData::SeasonKey};
  const std::int64_t latest =
      Progression::ServerClock::CurrentTime() + Progression::SecondsPerDay;  // later ones come from a wrong clock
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

// Whether all that this game has written on the item gives way to what another device has.
static bool GivesWay(const IInventoryItem& item, const Entries<std::string>& own) {
  if (item.Category() != RecordCategory || HoldsLaterDay(item, own)) return true;
  if (item.Id() != DailyQuestsPersistentData::ItemID) return false;
  DailyQuestsPersistentData theirs, ours;
  theirs.Read(item);
  ours.Read(InventoryItem({.Properties = {.Strings = own}}));
  return theirs.NextDailyResetTime == ours.NextDailyResetTime && theirs.CurrentDailyQuests != ours.CurrentDailyQuests;
}

// The days that two devices have counted, as one streak if none is missing between them.
static ordered_json Joined(const IInventoryItem& record, const ordered_json& written) {
  DailyLoginStreakPersistentData earlier, later;
  earlier.Read(record);
  later.Read(InventoryItem({.Properties = {.Strings = EntriesFrom<std::string>(written)}}));
  if (earlier.LastLoginTimestamp > Progression::ServerClock::CurrentTime()) return written;  // from a wrong clock
  if (earlier.LastLoginTimestamp > later.LastLoginTimestamp) std::swap(earlier, later);
  const int between =
      static_cast<int>((later.LastLoginTimestamp - earlier.LastLoginTimestamp) / Progression::SecondsPerDay);
  later.RecentDays |= earlier.RecentDaysAt(between);
  later.CurrentStreak = std::max(later.CurrentStreak, std::countr_one(later.RecentDays));
  // RecentDays ends after 64 days, and an older record has none.
  if (later.CurrentStreak >= between)
    later.CurrentStreak = std::max(later.CurrentStreak, between + earlier.CurrentStreak);
  if (earlier.FirstLoginTimestamp > 0)
    later.FirstLoginTimestamp = std::min(earlier.FirstLoginTimestamp, later.FirstLoginTimestamp);
  return services::ToJson(later.Save().Strings);
}

// The properties that are listed in `was`, as the backend holds them now.
static ordered_json HeldNow(const ordered_json& item, const ordered_json& was) {
  ordered_json held = was;
  for (const auto& [kind, properties] : held.items())
    for (const auto& [key, value] : properties.items())
      value = item.at(kind).value(key, value.is_string() ? ordered_json("") : ordered_json(0));
  return held;
}

// Takes out of `written` what another device has altered and this game has not. If both have altered a text whose time
// is saved, too, as the number of the same name, the later one stays.
static void Merge(const ordered_json& item, const ordered_json& was, const ordered_json& held, ordered_json& written) {
  const auto isAltered = [&](const char* kind, const std::string& key) {
    return written[kind].contains(key) && written[kind][key] != was.at(kind).value(key, ordered_json());
  };
  const auto isSetLater = [&](const std::string& key) {
    const double theirs = item.at("numbers").value(key, 0.), ours = written["numbers"].value(key, 0.);
    return written["strings"].contains(key) && theirs > ours &&
           theirs <= static_cast<double>(Progression::ServerClock::CurrentTime());
  };
  for (const auto& [kind, properties] : was.items()) {
    for (const auto& [key, value] : properties.items()) {
      const bool givesWay = isSetLater(key) || (!isAltered("strings", key) && !isAltered("numbers", key));
      if (held[kind][key] == value || !givesWay) continue;
      for (ordered_json& own : written) own.erase(key);  // the value, and the time at which it was set
    }
  }
}

bool BaseAnew(ordered_json& request, const ordered_json& items) {
  if (!request.at("currencies").empty()) return false;  // what is paid for is done as a whole or not at all
  auto &bases = request.at("was"), &updates = request.at("updates");
  for (const auto& item : items) {
    const std::string id = item.at("instance");
    if (!bases.contains(id) || !updates.contains(id)) continue;
    const ordered_json held = HeldNow(item, bases[id]), was = std::exchange(bases[id], held);
    if (held == was) continue;
    const ItemPtr record = services::ItemFrom(item);
    ordered_json& written = updates[id];
    if (record->Id() == ShopPersistentData::ItemID) {
      written["strings"] = ShopRecord::CountVideosAnew(was.at("strings"), written["strings"], held.at("strings"));
    } else if (record->Id() == DailyLoginStreakPersistentData::ItemID) {
      written["strings"] = Joined(*record, written["strings"]);
    } else if (GivesWay(*record, EntriesFrom<std::string>(written["strings"]))) {
      updates.erase(id);
    } else {
      Merge(item, was, held, written);
      if (written["strings"].empty() && written["numbers"].empty()) updates.erase(id);
    }
  }
  return !updates.empty();
}

}  // namespace Vantor::CustomMetaData
