// Progress of quests, by runs and by events of the account, and the request ids under which it is sent.
#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/guid.h"
#include "engine/text/numbers.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/criteria/criteria_system.h"
#include "game/game_events.h"
#include "game/quests/backend_daily_quests_service.h"
#include "game/quests/platform_achievements.h"
#include "game/rewards/kinds_of_rewards.h"
#include "game/rewards/rewards_catalog.h"
#include "game/server_clock.h"
#include "services/backend/nakama_system.h"
#include "services/backend/outbox.h"
#include "services/backend/stats_system.h"

namespace Vantor::Quests {

using CustomMetaData::CustomMetaDataSystem;
using Progression::ServerClock;

// ---- a run ----

BackendDailyQuestsService::RunTrackers BackendDailyQuestsService::GetRunValueTrackers() {
  runBegan_ = ServerClock::CurrentTime();
  requestOfRun_ = Guid::Random().ToString();
  ActiveRunValueTrackers_.clear();
  for (const Achievement* const quest : ActiveQuests()) {
    if (quest->IsCompleted() || !IsRunCriteria(CriterionOf(*quest).Criteria)) continue;
    auto tracker = std::make_shared<QuestCriteriaRunValueTracker>(*quest);
    tracker->OnCompleted = [self = Ref(this)](const QuestCriteriaRunValueTracker& done) {
      if (self) self->OnQuestCompleted(done);
    };
    ActiveRunValueTrackers_.push_back(std::move(tracker));
  }
  return {ActiveRunValueTrackers_.begin(), ActiveRunValueTrackers_.end()};
}

void BackendDailyQuestsService::OnQuestCompleted(const QuestCriteriaRunValueTracker& tracker) {
  const Achievement& quest = tracker.Quest;
  if (IsDeed(quest)) {
    CompleteFirstPartyAchievement(quest);
    return;
  }
  Amounts currencies = quest.Reward.Always;
  std::erase_if(currencies, [](const auto& one) { return !Rewards::RewardsCatalog::Instance().IsCurrency(one.first); });
  Log("[DailyQuests] Quest completed " + quest.Id);
  LogQuest("completed", quest, Rewards::SerializeRewardsAmounts({.Currencies = currencies}));
  try {
    OnQuestCompletedEvent(quest);
  } catch (...) {  // the run that finishes the quest must end even if a listener fails
    LogException(std::current_exception(), "News of a finished quest", this);
  }
}

struct ProgressMade {
  Amounts Gained;  // by quest
  std::vector<std::string> Completed;  // a request id for each finished quest
};
static std::string UserId() { return Services().Resolve<NakamaSystem>().UserId(); }
// A quest is finished once in its day or season, however often a game that was killed reports it.
static std::string CompletionOf(const Achievement& quest) {
  return Format("{0} {1} {2} finished", UserId(), quest.Id, quest.Begins);
}

static void ReportCompleted(const std::vector<std::string>& quests) {
  for (const std::string& quest : quests) GameEventSystem::Report(MetaGameEvents::QuestCompleted, {1.f, 0.f, quest});
}

// The progress of quests that follow a statistic is left out, here and for events of the account: the statistic updates
// them, too, so they would count twice.
static ProgressMade ProgressOf(const Criteria::ICriteriaClient::RunTrackers& trackers) {
  ProgressMade progress;
  for (const auto& one : trackers) {
    const auto& tracker = dynamic_cast<const QuestCriteriaRunValueTracker&>(*one);
    const Achievement& quest = tracker.Quest;
    const std::int64_t gained = tracker.WholeRunValue();
    if (tracker.IsCompleted && !IsDeed(quest)) progress.Completed.push_back(CompletionOf(quest));
    if (gained > 0 && tracker.HasUpdates() && GetLifetimeStatId(quest).empty())
      progress.Gained.emplace_back(quest.Id, gained);
  }
  return progress;
}

// Adds what statistics and quests will send for these finished quests.
static void PrepareCompleted(const std::vector<std::string>& completed, nlohmann::ordered_json& requests) {
  for (const std::string& quest : completed)
    Criteria::CriteriaSystem::Instance().PrepareRequests(Criteria::CriteriaTrigger::CompleteQuest, 1, quest, requests);
}
// Adds the quests that count finished quests and finish by these.
std::vector<std::string> BackendDailyQuestsService::WithCounters(std::vector<std::string> completed) const {
  if (completed.empty()) return completed;  // as nearly always: a run asks every three seconds
  const std::int64_t finished = std::ssize(completed);
  for (const Achievement* const quest : ActiveQuests()) {
    if (CriterionOf(*quest).Criteria != Criteria::CriteriaTrigger::CompleteQuest || IsDeed(*quest)) continue;
    if (!quest->IsCompleted() && quest->Count + finished >= quest->MaxCount) completed.push_back(CompletionOf(*quest));
  }
  return completed;
}

static std::string Written(const Amounts& progress) {  // {"daily_Jump": 12}
  std::string text;
  for (const auto& [quest, amount] : progress)
    text += Format("{0}\"{1}\": {2}", text.empty() ? "" : ", ", quest, amount);
  return "{" + text + "}";
}

Task<> BackendDailyQuestsService::OnRunTrackersUpdated(RunTrackers trackers) {
  auto [progress, completed] = ProgressOf(trackers);
  const std::int64_t began = runBegan_;
  std::string request = std::exchange(requestOfRun_, {});
  ReportCompleted(completed);
  if (!progress.empty()) {
    Log("[DailyQuests] Submitting achievements run updates: " + Written(progress));
    co_await Achievements().Update(std::move(progress), began, std::move(request));
    const Achievement* const today = QuestOfToday();
    if (today && began < today->Begins) co_await PayFormerDays();
  }
  co_await SyncFirstPartyAchievementsProgress();
}
void BackendDailyQuestsService::PrepareRequests(const RunTrackers& trackers, nlohmann::ordered_json& requests) {
  const auto [progress, completed] = ProgressOf(trackers);
  if (!progress.empty()) requests.push_back(Achievements().Prepare(progress, runBegan_, requestOfRun_));
  PrepareCompleted(WithCounters(completed), requests);
}

std::vector<DailyQuestsService::RunProgress> BackendDailyQuestsService::TrackedByRun() const {
  std::vector<RunProgress> tracked;
  for (const auto& tracker : ActiveRunValueTrackers_) {
    const std::int64_t gained = tracker->WholeRunValue();
    Achievement& quest = tracked.emplace_back(RunProgress{tracker->Quest, gained}).Quest;
    quest.Count = tracker->SingleRun ? gained : quest.Count + gained;
  }
  std::ranges::stable_sort(tracked, std::greater(),
                           [](const RunProgress& one) { return one.Quest.GetNormalizedProgress(); });
  return tracked;
}

// ---- events of the account ----

BackendDailyQuestsService::StaticTrackers BackendDailyQuestsService::GetStaticTrackersForCriteria(
    Criteria::CriteriaTrigger trigger) {
  StaticTrackers trackers;
  std::vector<const Achievement*> quests = ActiveQuests();
  if (trigger == Criteria::CriteriaTrigger::DailyLoginStreak && !IsCounted(QuestCategory::Season)) {
    // The login is reported only once, at the start of the game. If the player unlocks the season later that day, the
    // login counts for the season's first quests, too.
    const std::vector<const Achievement*> first = Groups(QuestCategory::Season)[0].Quests;
    quests.insert(quests.end(), first.begin(), first.end());
  }
  for (const Achievement* const quest : quests) {
    if (quest->IsCompleted() || CriterionOf(*quest).Criteria != trigger) continue;
    trackers.push_back(std::make_shared<QuestCriteriaStaticValueTracker>(*quest));
  }
  return trackers;
}

// The request id for an event; empty: a random one. A day has an id of its own, since a game that was killed may report
// it again.
static std::string RequestFor(const Criteria::CriteriaStaticValueTracker& event) {
  if (event.Criteria == Criteria::CriteriaTrigger::DailyLoginStreak)
    return Format("{0} login {1}", UserId(), CustomMetaDataSystem::Instance()->DailyLoginStreak().LastLoginTimestamp);
  return event.Request.empty() ? "" : event.Request + " quests";
}

static ProgressMade ProgressOf(const Criteria::ICriteriaClient::StaticTrackers& trackers) {
  ProgressMade progress;
  for (const auto& one : trackers) {
    const auto& tracker = dynamic_cast<const QuestCriteriaStaticValueTracker&>(*one);
    if (tracker.ValueChange < 1) continue;
    const Achievement& quest = tracker.Quest;
    if (GetLifetimeStatId(quest).empty()) progress.Gained.emplace_back(quest.Id, tracker.ValueChange);
    if (quest.Count + tracker.ValueChange >= quest.MaxCount && !IsDeed(quest))
      progress.Completed.push_back(CompletionOf(quest));
  }
  return progress;
}
void BackendDailyQuestsService::PrepareStaticRequests(const StaticTrackers& trackers,
                                                      nlohmann::ordered_json& requests) {
  const auto [progress, completed] = ProgressOf(trackers);
  const Criteria::CriteriaStaticValueTracker& event = *trackers.front();
  if (!progress.empty())
    requests.push_back(Achievements().Prepare(progress, ServerClock::CurrentTime(), RequestFor(event)));
  // The quests that finish by a CompleteQuest event are in the requests already: WithCounters has added them.
  if (event.Criteria != Criteria::CriteriaTrigger::CompleteQuest) PrepareCompleted(WithCounters(completed), requests);
}

// The outbox stores the progress, the quests that it finishes and the record of a login in one step. If the game were
// killed between two steps, the next game would count a quest as finished a day early, or never.
Task<> BackendDailyQuestsService::OnStaticTrackersUpdate(StaticTrackers trackers) {
  const Criteria::CriteriaStaticValueTracker& event = *trackers.front();
  auto& server = Services().Resolve<NakamaSystem>();
  auto [progress, completed] = ProgressOf(trackers);
  const bool isStored = server.Outbox().Knows(RequestFor(event));  // a finished quest, with what has finished it
  if (isStored || (progress.empty() && completed.empty())) return SyncFirstPartyAchievementsProgress();
  if (!progress.empty()) Log("[DailyQuests] Submitting achievements static updates: " + Written(progress));
  if (event.Criteria != Criteria::CriteriaTrigger::CompleteQuest) completed = WithCounters(std::move(completed));
  auto requests = nlohmann::ordered_json::array();
  PrepareStaticRequests(trackers, requests);
  if (event.Criteria == Criteria::CriteriaTrigger::DailyLoginStreak) {
    Change record;
    CustomMetaDataSystem::Instance()->SaveDailyLoginStreakWith(record);
    requests.push_back(server.Prepare(record));
  }
  server.Outbox().SendPrepared(requests);
  ReportCompleted(completed);
  return SyncFirstPartyAchievementsProgress();
}

// The finished quests are sent first: the next game would not report them again, if this one is killed in between.
Task<> BackendDailyQuestsService::SendReached(Amounts counts, std::vector<std::string> completed) {
  auto requests = nlohmann::ordered_json::array();
  PrepareCompleted(completed, requests);
  if (!requests.empty()) Services().Resolve<NakamaSystem>().Outbox().SendPrepared(requests);
  Log("[DailyQuests] Syncing lifetime quests with stats: " + Written(counts));
  co_await Achievements().Reach(std::move(counts));
  co_await SyncFirstPartyAchievementsProgress();
}

// Lifetime quests follow a statistic, so progress made before the quest existed counts.
void BackendDailyQuestsService::UpdateLifetimeQuests() {
  const Amounts& stats = Services().Resolve<StatsSystem>().PublicStats();
  Amounts reached;
  std::vector<std::string> completed;
  for (const Achievement* const quest : ActiveQuests()) {
    const std::string statistic = GetLifetimeStatId(*quest);
    if (statistic.empty() || quest->IsCompleted()) continue;
    const std::int64_t* const value = Lookup(stats, statistic);
    if (value && *value > quest->Count) reached.emplace_back(quest->Id, *value);
    if (value && *value >= quest->MaxCount && !IsDeed(*quest)) completed.push_back(CompletionOf(*quest));
    if (!value && ignored_.insert(quest->Id).second)
      LogWarning("[DailyQuests] Lifetime quest " + quest->Id + " related stat " + statistic + " not found");
  }
  if (!reached.empty()) SendReached(std::move(reached), std::move(completed));
}

// ---- the platform ----

Task<> BackendDailyQuestsService::SyncFirstPartyAchievementsProgress() {
  auto* const platform = ServiceLocator::Find<IPlatformAchievements>();
  if (!platform || !platform->IsSignedIn()) co_return;
  std::vector<Achievement> deeds;  // copies, since the pointers end with the next answer
  for (const Achievement* const deed : ActiveQuests(QuestCategory::PlayerAchievement)) deeds.push_back(*deed);
  for (const Achievement& quest : deeds) {
    const std::string id = GetFirstPartyAchievementId(quest);
    const auto known = FirstPartySynced_.find(id);
    if (id.empty() || (known != FirstPartySynced_.end() && known->second == quest.Count)) continue;
    const bool isAllOrNothing = CriterionOf(quest).SingleRun && !quest.IsCompleted();
    const float percent = isAllOrNothing ? 0 : 100 * quest.GetNormalizedProgress();
    Log(Format("[DailyQuests] Syncing {0} with first party achievement id {1} and progress {2}", quest.Id, id,
               percent));
    co_await TellPlatform(id, quest.Count, percent);
  }
}

// During the run, so that the platform congratulates the player at once.
Task<> BackendDailyQuestsService::CompleteFirstPartyAchievement(Achievement quest) {
  auto* const platform = ServiceLocator::Find<IPlatformAchievements>();
  const std::string id = GetFirstPartyAchievementId(quest);
  if (id.empty() || !platform || !platform->IsSignedIn()) co_return;
  Log("[DailyQuests] Completing " + quest.Id + " with first party achievement id " + id);
  co_await TellPlatform(id, quest.MaxCount, 100);
}

Task<> BackendDailyQuestsService::TellPlatform(std::string id, std::int64_t count, float percent) {
  FirstPartySynced_[id] = count;
  const bool isHeard = co_await Services().Resolve<IPlatformAchievements>().ReportProgress(id, percent);
  if (!isHeard) FirstPartySynced_.erase(id);
}

}  // namespace Vantor::Quests
