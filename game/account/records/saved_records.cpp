/*
 * Turns the player's records of quests, battle pass, login streak and shop into text and number
 * properties of an inventory item, and back. Each Read must use the same key and the same kind of
 * property, text or number, as the Save beside it. A missing number is read as 0 and a missing
 * flag as false, so an item that lacks some keys can still be read. The shop differs: its whole
 * record is one JSON text.
 */
#include "game/account/records/saved_records.h"

#include <algorithm>
#include <array>

#include "engine/data/json_text.h"
#include "engine/log/log.h"
#include "engine/text/names_in.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"

namespace Vantor::CustomMetaData {

namespace {

// Text that is no number also gives 0, so callers cannot tell it from a saved 0.
template <class T>
T Number(const IInventoryItem& item, std::string_view key) {  // numbers are saved as texts; 0 if missing
  return ParseNumber<T>(item.StringProperty(key).value_or("")).value_or(0);
}
int Integer(const IInventoryItem& item, std::string_view key) { return ToInt32(item.NumericProperty(key).value_or(0)); }
// Anything above 0 is true, not just 1. DailyQuestsPersistentData::Save relies on this when it
// writes a reset time as a flag: 86400 reads as true, 0 as false.
bool Flag(const IInventoryItem& item, std::string_view key) { return item.NumericProperty(key).value_or(0) > 0; }

// A change cannot remove a key from an item, so "none" is saved as an empty text.
std::optional<std::string> TextOrNone(const IInventoryItem& item, std::string_view key) {
  const auto text = item.StringProperty(key);
  return text && !text->empty() ? text : std::nullopt;
}

}  // namespace

void DailyQuestsPersistentData::Read(const IInventoryItem& item) {
  HasCompletedFtue = Flag(item, "hascompletedftue");
  AreThereNewDailyQuests = Flag(item, "aretherenewdailyquests");
  NextDailyResetTime = Number<std::int64_t>(item, DayKey);
  NextCumulativeResetTime = Number<std::int64_t>(item, "nextcumulativeresettime");
  NextSesonResetTime = Number<std::int64_t>(item, "nextsesonresettime");
  if (const auto quests = TextOrNone(item, "currentdailyquests")) CurrentDailyQuests = NamesIn(*quests);
  CurrentCumulativeQuest = TextOrNone(item, "currentcumulativequest");
}
ItemProperties DailyQuestsPersistentData::Save() const {
  return {.Strings = {{DayKey, std::to_string(NextDailyResetTime)},
                      {"nextcumulativeresettime", std::to_string(NextCumulativeResetTime)},
                      {"nextsesonresettime", std::to_string(NextSesonResetTime)},
                      {"currentcumulativequest", CurrentCumulativeQuest.value_or("")},
                      {"currentdailyquests", Join(CurrentDailyQuests, ",")}},
          // The day's time, not 1: else another device that has seen yesterday's quests would hide today's.
          .Numbers = {{"hascompletedftue", HasCompletedFtue},
                      {"aretherenewdailyquests", AreThereNewDailyQuests ? NextDailyResetTime : 0}}};
}

void BattlePassLiveEvent::Describe(TypeBuilder<BattlePassLiveEvent>& type) {
  type.Field("category", &BattlePassLiveEvent::Category)
      .Field("battle_pass_id", &BattlePassLiveEvent::BattlePassId)
      .Field("start_time", &BattlePassLiveEvent::StartTime)
      .Field("end_time", &BattlePassLiveEvent::EndTime);
}

// Forgets the event and both pass ids, but leaves the levels, the pending animation and
// ReActivatedAt. The next Save writes the cleared fields as empty texts, which replace the stored
// ones.
void BattlePassPersistentData::Clear() {
  CurrentLiveEvent.reset();
  LastBattlePassIdPopup.reset();
  ReActiveBattlePassId.reset();
}

void BattlePassPersistentData::Read(const IInventoryItem& item) {
  LastBattlePassIdPopup = TextOrNone(item, "lastbattlepassidpopup");
  ReActiveBattlePassId = TextOrNone(item, "reactivebattlepassid");
  // The same key holds two properties: as a text the id of the pass, as a number this time. It is
  // read with 64 bits, as Integer would cut it to 32.
  ReActivatedAt = ToInteger<std::int64_t>(item.NumericProperty("reactivebattlepassid").value_or(0));
  // Save writes "True" or "False"; lowering the case first accepts either spelling, and a missing
  // text counts as false.
  PendingLevelUpAnimation = ToLower(item.StringProperty("pendinglevelupanimation").value_or("")) == "true";
  PreviousLevel = Integer(item, "previouslevel");
  PreviousLevelXp = Integer(item, "previouslevelxp");
  PreviousLevelMaxXp = Integer(item, "previouslevelmaxxp");
  const auto category = item.StringProperty("category"), id = item.StringProperty("battlepassid");
  const auto start = ParseNumber<std::int64_t>(item.StringProperty(SeasonKey).value_or(""));
  const auto end = ParseNumber<std::int64_t>(item.StringProperty("endtime").value_or(""));
  // The event is taken only as a whole: both texts must be present and both times must parse. Save
  // writes empty texts when there is no event, and an empty start or end is no number, so no event
  // with blank fields appears.
  if (category && id && start && end) CurrentLiveEvent = {*category, *id, *start, *end};
}
ItemProperties BattlePassPersistentData::Save() const {
  const auto& event = CurrentLiveEvent;
  using Texts = std::array<std::string, 4>;
  // The names on the left take the array's texts by position, so their order must match the one
  // inside Texts: start, end, category, id. Without an event all four are empty, which overwrites
  // a former event in the item.
  const auto [start, end, category, id] = event
                                              ? Texts{std::to_string(event->StartTime), std::to_string(event->EndTime),
                                                      event->Category, event->BattlePassId}
                                              : Texts();
  return {.Strings = {{"lastbattlepassidpopup", LastBattlePassIdPopup.value_or("")},
                      {"reactivebattlepassid", ReActiveBattlePassId.value_or("")},
                      {"pendinglevelupanimation", PendingLevelUpAnimation ? "True" : "False"},
                      {SeasonKey, start},
                      {"endtime", end},
                      {"category", category},
                      {"battlepassid", id}},
          .Numbers = {{"reactivebattlepassid", ReActivatedAt},
                      {"previouslevel", PreviousLevel},
                      {"previouslevelxp", PreviousLevelXp},
                      {"previouslevelmaxxp", PreviousLevelMaxXp}}};
}

// All four values are saved as texts and read through Number, so a player without a record starts
// with 0 in each, including both timestamps.
void DailyLoginStreakPersistentData::Read(const IInventoryItem& item) {
  LastLoginTimestamp = Number<std::int64_t>(item, DayKey);
  FirstLoginTimestamp = Number<std::int64_t>(item, "firstlogintimestamp");
  CurrentStreak = Number<int>(item, "currentstreak");
  RecentDays = Number<std::uint64_t>(item, "recentdays");
}
// As decimal text, RecentDays keeps all its 64 bits; a floating-point number would be exact only
// up to 53.
ItemProperties DailyLoginStreakPersistentData::Save() const {
  return {.Strings = {{DayKey, std::to_string(LastLoginTimestamp)},
                      {"firstlogintimestamp", std::to_string(FirstLoginTimestamp)},
                      {"currentstreak", std::to_string(CurrentStreak)},
                      {"recentdays", std::to_string(RecentDays)}}};
}

// These names are the keys inside the JSON text, not properties of the item. Renaming one would
// lose that value from records already saved.
void ShopPersistentData::Describe(TypeBuilder<ShopPersistentData>& type) {
  type.Field("CurrentOfferIndex", &ShopPersistentData::CurrentOfferIndex)
      .Field("Cooldowns", &ShopPersistentData::Cooldowns)
      .Field("PurchasesCount", &ShopPersistentData::PurchasesCount)
      .Field("AdViewCount", &ShopPersistentData::AdViewCount);
}
// Without a saved text the fields keep the values they had. The same holds if the JSON cannot be
// read, because FromJson throws before anything is assigned; the error is logged and goes no
// further, so the caller carries on. The next Save then replaces the unreadable text.
void ShopPersistentData::Read(const IInventoryItem& item) {
  const std::string serialized = item.StringProperty("serialized").value_or("");
  if (serialized.empty()) return;
  try {
    *this = FromJson<ShopPersistentData>(serialized);
  } catch (const std::exception& error) {
    LogError(std::string("The shop's record cannot be read and starts anew: ") + error.what());
  }
}
ItemProperties ShopPersistentData::Save() const { return {.Strings = {{"serialized", ToJson(*this)}}}; }

}  // namespace Vantor::CustomMetaData
