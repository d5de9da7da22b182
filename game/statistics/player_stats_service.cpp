/*
 * Counts the player's statistics by turning criteria trackers into backend updates, and copies the
 * backend's values into the definitions. Initialize loads the definitions from a live flag, then
 * UpdateStatDefinitions fills in the values, at once and whenever the backend's statistics change.
 * For a run, GetRunValueTrackers hands out trackers and draws a request id; PrepareRequests and
 * OnRunTrackersUpdated later build the same updates from them under that id. Account events take
 * the same path through the static methods. Both kinds are sent by Submit, which then passes the
 * new values on to the live operations.
 */
#include "game/statistics/player_stats_service.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/text/guid.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "framework/json/fetch_flag.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/analytics/analytics_service_manager.h"
#include "game/criteria/criteria_system.h"
#include "game/leaderboard/leaderboard_manager.h"
#include "services/backend/backend_error.h"
#include "services/live/satori_system.h"

// Accepts a name in any case, or a number as a number or as text: "favoritestat", 4 and "4" all
// give FavoriteStat. Null and blank text give None silently; anything else that matches no entry,
// such as 9, gives Unknown with a warning, so one odd group does not make the read fail.
void engine::Value<Vantor::PlayerStatGroup>::Read(Vantor::PlayerStatGroup& to, const DataNode& data, const Reader&) {
  using enum Vantor::PlayerStatGroup;
  const std::string text = data.IsNull()     ? ""
                           : data.IsNumber() ? std::to_string(data.Integer())
                                             : std::string(Trim(data.Text()));
  for (const auto& [name, group] : NamesOf(to)) {
    if (EqualsIgnoringCase(name, text) || ParseNumber<int>(text) == static_cast<int>(group)) return void(to = group);
  }
  if (!text.empty()) LogWarning("Unknown player stat group: " + text + ", defaulting to Unknown.");
  to = text.empty() ? None : Unknown;
}

namespace Vantor {

namespace {

// StatId leads from a tracker back to its statistic. Copy must create a RunTracker, because
// UpdatesOf casts each tracker back to this type and a copy of the base alone would make that cast
// throw.
struct RunTracker final : Criteria::CriteriaRunValueTracker {
  std::shared_ptr<CriteriaRunValueTracker> Copy() const override { return std::make_shared<RunTracker>(*this); }
  std::string StatId;
};
// Stored is the statistic's value at the moment the tracker was made; it does not follow later
// changes of the definition.
struct StaticTracker final : Criteria::CriteriaStaticValueTracker {
  std::int64_t CurrentValue() const override { return Stored; }
  std::string StatId;
  std::int64_t Stored = 0;
};

// Statistics that analytics also stores as properties of the player.
using Stat = PlayerStatsLiterals;
// UpdateStatDefinitions sends one of these only when its value differs from the one held before.
constexpr std::string_view UserProperties[] = {Stat::GearOwned,        Stat::RVWatchCount,   Stat::ISWatchCount,
                                               Stat::IAPTotalSpendUSD, Stat::LTValueInUSD,   Stat::LifetimePurchases,
                                               Stat::TotalCoinsSpent,  Stat::TotalGemsSpent, Stat::TotalGearUpgrades};

std::vector<PlayerStatDefinition> ParseDefinitions(std::string_view text) {
  return ServiceUtil::ParseRows(text, "stat_definitions", &PlayerStatDefinition::Id);
}

StatsSystem& Stats() { return Services().Resolve<StatsSystem>(); }

// The criteria are checked before the filter, so a definition with several problems is reported
// with the first one only. What remains after both checks is put down to the modifier.
std::string ProblemOf(const PlayerStatDefinition& definition) {  // empty if it can be counted
  if (definition.CanBeCounted()) return {};
  if (!IsValid(definition.Criteria)) return "invalid criteria " + std::string(NameOfEnum(definition.Criteria));
  if (definition.Filter == Criteria::CriteriaFilter::Unknown) return "invalid filter Unknown";
  return "modifier Unknown";
}

}  // namespace

EnumNames<PlayerStatGroup> NamesOf(PlayerStatGroup) {
  using enum PlayerStatGroup;
  static constexpr std::pair<std::string_view, PlayerStatGroup> names[] = {{"None", None},
                                                                           {"Unknown", Unknown},
                                                                           {"AccountStat", AccountStat},
                                                                           {"CumulativeRunStat", CumulativeRunStat},
                                                                           {"FavoriteStat", FavoriteStat},
                                                                           {"SingleRunStat", SingleRunStat},
                                                                           {"AchievementStat", AchievementStat}};
  return names;
}

// CurrentValue is left out on purpose of the fields that are read: it comes from the backend, so a
// freshly parsed definition starts at 0.
void PlayerStatDefinition::Describe(TypeBuilder<PlayerStatDefinition>& type) {
  type.Base<Criteria::Criterion>()
      .Field("id", &PlayerStatDefinition::Id)
      .Field("visible", &PlayerStatDefinition::Visible)
      .Field("order", &PlayerStatDefinition::Order)
      .Field("name", &PlayerStatDefinition::Name)
      .Field("group", &PlayerStatDefinition::Group);
}

PlayerStatsService::PlayerStatsService() { Criteria::CriteriaSystem::RegisterClient(*this); }
const std::string& PlayerStatsService::Name() const {
  static const std::string name = "PlayerStats";
  return name;
}

// If the flag yields nothing, the former definitions stay. A repeated call replaces definitions
// with the same id and adds new ones, but removes none.
Task<> PlayerStatsService::Initialize() {
  auto definitions = co_await FetchFlag("RavAdod-StatDefinitions", &ParseDefinitions);
  if (definitions) {
    for (PlayerStatDefinition& definition : *definitions) {
      if (const std::string problem = ProblemOf(definition); !problem.empty()) {
        LogWarning("[PlayerStats] Ignoring stat definition " + definition.Id + ", " + problem + ".");
        continue;
      }
      // std::move is only a cast here, so the id is still intact when it serves as the key; the
      // definition is emptied by the assignment after that.
      PlayerStatDefinitions_[definition.Id] = std::move(definition);
    }
  }
  // New definitions hold 0 until this call copies in the values that the backend has already
  // delivered. The check below keeps a repeated Initialize from subscribing twice.
  UpdateStatDefinitions();
  if (!Stats().Changed.Has(this, &PlayerStatsService::UpdateStatDefinitions))
    Stats().Changed.Add(this, &PlayerStatsService::UpdateStatDefinitions);
}

std::vector<PlayerStatDefinition> PlayerStatsService::PlayerStatsDefinitions() const {
  std::vector<PlayerStatDefinition> all;
  for (const auto& [id, definition] : PlayerStatDefinitions_) all.push_back(definition);
  return all;
}

// The default is for unknown ids only. A statistic that is defined but has no backend value yet
// returns 0.
std::int64_t PlayerStatsService::GetStatValue(const std::string& statId, std::int64_t defaultValue) const {
  const PlayerStatDefinition* const definition = TryGetPlayerStatDefinition(statId);
  return definition ? definition->CurrentValue : defaultValue;
}

// Takes over the backend's values. If an update of the high score was lost, the record is higher: then it is sent
// again.
void PlayerStatsService::UpdateStatDefinitions() {
  // The backend's values are fresh now, so totals sent earlier no longer hold back a new
  // submission.
  sentTotals_ = {};
  auto& records = *CustomMetaData::CustomMetaDataSystem::Instance();
  // Records hold an int, so larger values are capped: 3,000,000,000 is kept as 2,147,483,647. An
  // unchanged record is not written again.
  const auto keep = [&](std::string_view key, std::int64_t value) {
    const int stored = static_cast<int>(std::min<std::int64_t>(value, std::numeric_limits<int>::max()));
    if (records.GetInt(key) != stored) records.SetInt(key, stored);
  };
  for (const auto& [name, value] : Stats().PublicStats()) {
    PlayerStatDefinition* const definition = PlayerStatDefinitions_.Find(name);
    if (!definition) continue;
    // Stores the new value and compares it with the former one in a single step. A first value of
    // 0 does not count as new, since definitions start at 0.
    const bool isNew = std::exchange(definition->CurrentValue, value) != value;
    if (isNew && std::ranges::find(UserProperties, name) != std::end(UserProperties))
      Analytics::AnalyticsServiceManager::SetUserProperty(name, std::to_string(value));
    if (name == PlayerStatsLiterals::RankStat) keep("rank", value);
    if (name != PlayerStatsLiterals::HighScoreStat) continue;
    if (isNew) Leaderboard::LeaderboardManager::SubmitScore(value);
    const int best = records.GetInt(CustomMetaData::CustomMetaDataSystem::HIGH_SCORE_KEY);
    // With a record of 900 and a backend value of 700, the definition shows 900 at once and 900 is
    // sent with Max. With a record of 700 and a backend value of 900, the record is raised
    // instead.
    if (best > value) {
      definition->CurrentValue = best;
      Stats().Update({{name, best, StatOperator::Max}});
    } else {
      keep(CustomMetaData::CustomMetaDataSystem::HIGH_SCORE_KEY, value);
    }
  }
}

// ---- what is counted ----

PlayerStatsService::RunTrackers PlayerStatsService::GetRunValueTrackers() {
  // Each set of run trackers gets its own id, which PrepareRequests and OnRunTrackersUpdated
  // share.
  requestOfRun_ = Guid::Random().ToString();
  RunTrackers trackers;
  for (const auto& [id, definition] : PlayerStatDefinitions_) {
    if (!IsRunCriteria(definition.Criteria)) continue;
    auto tracker = std::make_shared<RunTracker>();
    // Copies only the criterion part of the definition into the tracker; the id has to be set
    // separately.
    static_cast<Criteria::Criterion&>(*tracker) = definition;
    tracker->StatId = id;
    // A single-run statistic starts from nothing in each run, while a cumulative one continues
    // from the stored total.
    tracker->InitialValue = definition.SingleRun ? 0 : static_cast<double>(definition.CurrentValue);
    trackers.push_back(std::move(tracker));
  }
  return trackers;
}

static std::vector<StatUpdate> UpdatesOf(const Criteria::ICriteriaClient::RunTrackers& trackers) {
  std::vector<StatUpdate> updates;
  for (const auto& tracker : trackers) {
    const auto& own = dynamic_cast<const RunTracker&>(*tracker);
    // A run that added nothing sends no update. For a run value of 40 and a stored 55, a
    // single-run statistic sends Max 40, which leaves 55, and a cumulative one sends Delta 40,
    // which makes 95.
    if (own.WholeRunValue() <= 0) continue;
    updates.push_back({own.StatId, own.WholeRunValue(), own.SingleRun ? StatOperator::Max : StatOperator::Delta});
  }
  return updates;
}
// Takes the run's id and leaves it empty, so PrepareRequests must come before this call if both
// are to use the same id.
Task<> PlayerStatsService::OnRunTrackersUpdated(RunTrackers trackers) {
  return Submit("run", UpdatesOf(trackers), std::exchange(requestOfRun_, {}));
}
void PlayerStatsService::PrepareRequests(const RunTrackers& trackers, nlohmann::ordered_json& requests) {
  requests.push_back(Stats().Prepare(UpdatesOf(trackers), requestOfRun_));
}

// Returns an empty list if the trigger is not a static one, even if definitions use it.
PlayerStatsService::StaticTrackers PlayerStatsService::GetStaticTrackersForCriteria(Criteria::CriteriaTrigger trigger) {
  StaticTrackers trackers;
  for (const auto& [id, definition] : PlayerStatDefinitions_) {
    if (definition.Criteria != trigger || !IsStaticCriteria(trigger)) continue;
    auto tracker = std::make_shared<StaticTracker>();
    static_cast<Criteria::Criterion&>(*tracker) = definition;
    tracker->StatId = id;
    tracker->Stored = definition.CurrentValue;
    trackers.push_back(std::move(tracker));
  }
  return trackers;
}

// If the event knows the total, only the total is sent: the change would be counted twice.
static std::vector<StatUpdate> UpdatesOf(const Criteria::ICriteriaClient::StaticTrackers& trackers) {
  std::vector<StatUpdate> updates;
  for (const auto& tracker : trackers) {
    const auto& own = dynamic_cast<const StaticTracker&>(*tracker);
    // A total of 0 or less means that the event does not know it, and the change is used. With a
    // total of 12 and a stored 10, Set 12 is sent; with a stored 12 nothing is sent, whatever the
    // change.
    if (own.TotalValue > 0) {
      if (own.TotalValue != own.CurrentValue()) updates.push_back({own.StatId, own.TotalValue, StatOperator::Set});
    } else if (own.ValueChange >= 1) {
      updates.push_back({own.StatId, own.ValueChange, StatOperator::Delta});
    }
  }
  return updates;
}
// Derives the id from the event's own, so that preparing and sending the same event give the same
// one: "a1" becomes "a1 stats".
static std::string RequestFor(const Criteria::CriteriaStaticValueTracker& event) {  // empty: a random one
  return event.Request.empty() ? "" : event.Request + " stats";
}
// Needs at least one tracker, because the first one's request names the whole batch.
Task<> PlayerStatsService::OnStaticTrackersUpdate(StaticTrackers trackers) {
  std::vector<StatUpdate> updates = UpdatesOf(trackers);
  // Notes each total as sent and drops it if the same one was noted before: 12 followed by 12 goes
  // out once, a later 13 goes out again. Deltas always pass, since two equal changes are two
  // events.
  std::erase_if(updates, [this](const StatUpdate& update) {
    return update.Operator == StatOperator::Set &&
           std::exchange(sentTotals_[update.Name], update.Value) == update.Value;
  });
  return Submit("static", std::move(updates), RequestFor(*trackers.front()));
}
// Leaves sentTotals_ untouched, so preparing a total does not keep OnStaticTrackersUpdate from
// sending it.
void PlayerStatsService::PrepareStaticRequests(const StaticTrackers& trackers, nlohmann::ordered_json& requests) {
  requests.push_back(Stats().Prepare(UpdatesOf(trackers), RequestFor(*trackers.front())));
}

// Takes the updates and the request by value, as the coroutine may outlive the caller's own. The
// ids are gathered first because the updates are moved away; if the update throws, the properties
// are not synced.
Task<> PlayerStatsService::Submit(const char* kind, std::vector<StatUpdate> updates, std::string request) {
  if (updates.empty()) co_return;
  std::vector<std::string> statIds;
  nlohmann::ordered_json values;
  for (const StatUpdate& update : updates) {
    statIds.push_back(update.Name);
    values[update.Name] = update.Value;
  }
  Log("[PlayerStats] Submitting stat " + std::string(kind) + " updates: " + values.dump());
  co_await Stats().Update(std::move(updates), {}, std::move(request));
  SyncPropertiesToUpdatedStats(std::move(statIds));
}

// Sends the statistics to the live operations, which may choose flags and events by them.
Task<> PlayerStatsService::SyncPropertiesToUpdatedStats(std::vector<std::string> statIds) {
  // Reads the values after the update instead of using those sent, because a Delta or Max does not
  // tell the resulting value. Ids without a public value are skipped.
  Entries<std::string> properties;
  for (const std::string& id : statIds)
    if (const std::int64_t* value = Lookup(Stats().PublicStats(), id))
      properties.emplace_back(id, std::to_string(*value));
  try {
    co_await Services().Resolve<SatoriSystem>().UpdateProperties({}, std::move(properties));
  } catch (const services::Unreachable&) {  // each follows when it next changes
  }
}

}  // namespace Vantor
