/*
 * Runs the quests on top of the achievements that the backend keeps: it picks those of the day,
 * decides which are open and which count, and claims and reports rewards. FollowTheDays repeats
 * BeginDayWhenItIsTime, which pays former days first and then picks a cumulative quest and the
 * day's quests. These picks, the reset times and the marks for seen content live in the saved
 * record, while progress and claims live in AchievementsSystem. Payments wait for isClaiming_, so
 * that they run one after another. Rewards paid without a request of the player are collected
 * until TakeMidnightRewards.
 */
#include "game/quests/backend_daily_quests_service.h"

#include <algorithm>
#include <iterator>

#include "engine/log/log.h"
#include "engine/storage/preferences.h"
#include "engine/text/format.h"
#include "engine/text/guid.h"
#include "engine/text/text.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/busy.h"
#include "framework/objects/service_locator.h"
#include "framework/random/random_utilities.h"
#include "game/account/account_level_service.h"
#include "game/account/player/log_progression.h"
#include "game/account/purse/uncounted_events.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/analytics/progress_events.h"
#include "game/criteria/criteria_system.h"
#include "game/game_events.h"
#include "game/keep_doing.h"
#include "game/rewards/kinds_of_rewards.h"
#include "game/rewards/several_rewards.h"
#include "game/server_clock.h"
#include "services/backend/backend_error.h"
#include "services/backend/stats_system.h"

namespace Vantor::Quests {

using AccountLevel::AccountLevelService;
using AccountLevel::FeatureUnlockKey;
using CustomMetaData::CustomMetaDataSystem;
using Progression::ServerClock;

// An upper limit: a day has fewer quests if too few fit.
static constexpr std::size_t QuestsADay = 5;

// Gives the record itself, not a copy. Whoever changes it has to call SaveRecord afterwards.
static CustomMetaData::DailyQuestsPersistentData& Record() { return CustomMetaDataSystem::Instance()->DailyQuests(); }
static void SaveRecord() { CustomMetaDataSystem::Instance()->SaveDailyQuestsData(); }

// These names must equal the categories in the backend's data, because AllOf compares them as
// text.
static std::string_view BackendNameOf(QuestCategory category) {
  switch (category) {
    case QuestCategory::FTUE: return "Quests_Ftue";
    case QuestCategory::Daily: return "Quests_Daily";
    case QuestCategory::Season: return "Quests_Season";
    case QuestCategory::PlayerAchievement: return DeedCategory;
  }
  return {};
}

BackendDailyQuestsService::BackendDailyQuestsService() {
  Criteria::CriteriaSystem::RegisterClient(*this);
  Achievements().Changed.Add(this, &BackendDailyQuestsService::OnAchievementsChanged);
  Services().Resolve<StatsSystem>().Changed.Add(this, &BackendDailyQuestsService::UpdateLifetimeQuests);
  // Any unlocked feature leads to a new check and an update, but only the two that open quests are
  // logged.
  Services().Resolve<AccountLevelService>().OnFeatureUnlocked.Add(this, [this](FeatureUnlockKey key) {
    const bool opensQuests = key == FeatureUnlockKey::Unlocks_Quests || key == FeatureUnlockKey::Unlocks_BattlePass;
    if (opensQuests) Log("[DailyQuests] Feature was unlocked " + std::string(NameOfEnum(key)));
    OnAchievementsChanged();
  });
  if (!AccountLevelService::IsUnlocked(FeatureUnlockKey::Unlocks_Quests)) Log("[DailyQuests] Feature not unlocked yet");
}
const std::string& BackendDailyQuestsService::Name() const {
  static const std::string name = "DailyQuests";
  return name;
}

AchievementsSystem& BackendDailyQuestsService::Achievements() { return Services().Resolve<AchievementsSystem>(); }

// Rewards stay empty for actions that pay nothing, such as "start".
void BackendDailyQuestsService::LogQuest(const char* action, const Achievement& quest, std::string rewards) {
  Analytics::QuestEvent event;
  event.QuestAction = action;
  event.QuestId = quest.Id;
  event.QuestType = quest.Category;
  event.QuestCriteria = quest.Property("criteria");
  event.Rewards = std::move(rewards);
  event.LogEvent();
}

// ---- available quests ----

bool BackendDailyQuestsService::IsCategoryEnabled(QuestCategory category) const {
  const bool isOpen = AccountLevelService::IsUnlocked(FeatureUnlockKey::Unlocks_Quests);
  switch (category) {
    // First steps and daily quests exclude each other: HasCompletedFtue closes the one and opens
    // the other. The season needs the battle pass as well.
    case QuestCategory::FTUE: return isOpen && !Record().HasCompletedFtue;
    case QuestCategory::Daily: return isOpen && Record().HasCompletedFtue;
    case QuestCategory::Season:
      return isOpen && Record().HasCompletedFtue &&
             AccountLevelService::IsUnlocked(FeatureUnlockKey::Unlocks_BattlePass);
    case QuestCategory::PlayerAchievement: return true;
  }
  return false;
}
// First steps count even while quests are still locked, so progress made before the unlocking is
// not lost. The other categories count only while enabled.
bool BackendDailyQuestsService::IsCounted(QuestCategory category) const {
  return category == QuestCategory::FTUE ? !Record().HasCompletedFtue : IsCategoryEnabled(category);
}

// The result points into the list of the achievements system. Look it up again after a co_await,
// during which that list may change.
const Achievement* BackendDailyQuestsService::Find(std::string_view id) const {
  const auto& all = Achievements().All();
  const auto found = std::ranges::find_if(all, [&](const Achievement& one) { return one.Id == id; });
  return found == all.end() ? nullptr : &*found;
}

// A newer backend may have quests that count events unknown to this version of the game.
bool BackendDailyQuestsService::IsQuestSupported(const Achievement& quest) const {
  const Criteria::Criterion counts = CriterionOf(quest);
  if (counts.CanBeCounted()) return true;
  // Names the first part that is unknown; the modifier is what remains when the other two are
  // known.
  const char* const what = !IsValid(counts.Criteria)                            ? "criteria"
                           : counts.Filter == Criteria::CriteriaFilter::Unknown ? "filter"
                                                                                : "criteria modifier";
  // The insertion succeeds only once for each id, so repeated checks of the same quest warn only
  // once.
  if (ignored_.insert(quest.Id).second)
    LogWarning(Format("[DailyQuests] Quest {0} has an unknown {1}, ignoring quest", quest.Id, what));
  return false;
}

// Server time from which a quest counts; 0: from the start. The groups of a season open one after another, at equal
// intervals until its end.
static std::int64_t OpeningOf(const Achievement& quest, std::int64_t groups) {
  // With 4 groups, a duration of 2800 and an end at 5000, the step is 700. Group 1 opens at 5000 -
  // 700 * 3 = 2900, group 3 at 4300. Group 0 is open from the start and also gets the remainder of
  // the division.
  const int index = GetGroupIndex(quest);
  const std::int64_t step = GetDuration(quest) / groups;
  return index > 0 && step > 0 ? quest.Ends - step * (groups - index) : 0;
}

// Those without criteria count the claimed quests of the category.
static std::vector<const Achievement*> AllOf(QuestCategory category, bool haveCriteria) {
  std::vector<const Achievement*> all;
  for (const Achievement& one : Services().Resolve<AchievementsSystem>().All())
    if (one.Category == BackendNameOf(category) && HasCriteria(one) == haveCriteria) all.push_back(&one);
  return all;
}

std::vector<DailyQuestsService::QuestsGroup> BackendDailyQuestsService::Groups(QuestCategory category) const {
  std::vector<const Achievement*> quests;
  if (category == QuestCategory::Daily) {
    // Ids that the backend no longer knows drop out here, so the list may be shorter than the
    // record.
    for (const std::string& id : Record().CurrentDailyQuests)
      if (const Achievement* const quest = Find(id)) quests.push_back(quest);
  } else {
    quests = AllOf(category, true);
    std::erase_if(quests, [this](const Achievement* quest) { return !IsQuestSupported(*quest); });
  }
  // Starting at 0 guarantees at least one group, even without quests. IsDayOver relies on this
  // when it reads the first group.
  int last = 0;
  for (const Achievement* const quest : quests) last = std::max(last, GetGroupIndex(*quest));
  std::vector<QuestsGroup> groups(last + 1);
  for (const Achievement* const quest : quests) {
    QuestsGroup& group = groups[GetGroupIndex(*quest)];
    group.Quests.push_back(quest);
    // Set only while the opening lies ahead. NextSeasonQuests takes a group with a start time for
    // one that is still closed.
    if (const std::int64_t opens = OpeningOf(*quest, last + 1); opens > ServerClock::CurrentTime())
      group.StartTimeSec = opens;
  }
  return groups;
}

// The day has one picked quest of this kind, remembered in the record. In the other categories the
// last one listed is taken. Null if there is none.
const Achievement* BackendDailyQuestsService::CumulativeQuest(QuestCategory category) const {
  if (category == QuestCategory::Daily) return Find(Record().CurrentCumulativeQuest.value_or(""));
  const std::vector<const Achievement*> steps = AllOf(category, false);
  return steps.empty() ? nullptr : steps.back();
}

// Openings depend on the number of groups, so they are worked out from the same grouping that
// Groups used.
std::vector<const Achievement*> BackendDailyQuestsService::ActiveQuests(QuestCategory category) const {
  const std::vector<QuestsGroup> groups = Groups(category);
  std::vector<const Achievement*> active;
  for (const QuestsGroup& group : groups)
    std::ranges::copy_if(group.Quests, std::back_inserter(active), [&](const Achievement* quest) {
      return OpeningOf(*quest, std::ssize(groups)) <= ServerClock::CurrentTime();
    });
  return active;
}

// Collects the quests that may make progress now. It asks IsCounted rather than IsCategoryEnabled,
// so first steps are included before quests are unlocked.
std::vector<const Achievement*> BackendDailyQuestsService::ActiveQuests() const {
  std::vector<const Achievement*> active;
  for (const auto& [name, category] : NamesOf(QuestCategory()))
    if (IsCounted(category)) std::ranges::copy(ActiveQuests(category), std::back_inserter(active));
  // Before the player has quests, only those count that follow a statistic.
  if (!AccountLevelService::IsUnlocked(FeatureUnlockKey::Unlocks_Quests))
    std::erase_if(active, [](const Achievement* one) { return !IsDeed(*one) && GetLifetimeStatId(*one).empty(); });
  return active;
}

// ---- marks on tabs ----

bool BackendDailyQuestsService::ShouldShowCallToAction(QuestCategory category) const {
  if (!CallsThePlayer(category)) return false;
  // The steps of the cumulative quest are no active quests, so their rewards need a check of their
  // own.
  return std::ranges::any_of(ActiveQuests(category), &Achievement::CanBeClaimed) || HasCumulativeQuestRewards(category);
}

// For the season, the record holds the time up to which the player has seen everything. The mark
// returns when that time has passed, provided that there is a season. First steps and deeds never
// count as new.
bool BackendDailyQuestsService::HasNewContent(QuestCategory category) const {
  if (!IsCategoryEnabled(category)) return false;
  if (category == QuestCategory::Daily) return Record().AreThereNewDailyQuests;
  return category == QuestCategory::Season && Record().NextSesonResetTime < ServerClock::CurrentTime() &&
         NextSeasonQuests() > 0;
}

// Time at which the next group opens, or the season's end after the last group. 0 without a season.
std::int64_t BackendDailyQuestsService::NextSeasonQuests() const {
  std::int64_t opens = 0, ends = 0;
  for (const QuestsGroup& group : Groups(QuestCategory::Season)) {
    // Keeps the first opening found, which belongs to the earliest group that is still closed.
    if (opens == 0) opens = group.StartTimeSec;
    for (const Achievement* const quest : group.Quests) ends = quest->Ends;
  }
  return opens > 0 ? opens : ends;
}

void BackendDailyQuestsService::MarkAsSeen(QuestCategory category) {
  if (!HasNewContent(category)) return;
  if (category == QuestCategory::Daily) {
    Record().AreThereNewDailyQuests = false;
  } else {
    // Only the season gets here, as HasNewContent is false for the rest. If the next group opens
    // at 500, the mark stays away until the clock has passed 500.
    Record().NextSesonResetTime = NextSeasonQuests();
  }
  SaveRecord();
  OnAttentionNeeded(DailyQuestsService::ShouldShowCallToAction());
}

std::int64_t BackendDailyQuestsService::SecondsToNewDay() const {
  // The recorded time may already have passed while the next day is not picked yet, hence the
  // lower limit of 0.
  return IsCategoryEnabled(QuestCategory::Daily)
             ? std::max<std::int64_t>(0, Record().NextDailyResetTime - ServerClock::CurrentTime())
             : 0;
}

void BackendDailyQuestsService::OnAchievementsChanged() {
  // The check comes first because it may switch from first steps to daily quests. Then the whole
  // list has to be rebuilt; otherwise an update is enough.
  CheckFtueCompletion() ? OnFullRefresh() : OnUpdated();
  OnAttentionNeeded(DailyQuestsService::ShouldShowCallToAction());
}

// Once the first steps are claimed, daily quests begin. They stay, even if further first steps are added later.
bool BackendDailyQuestsService::CheckFtueCompletion() {
  // An empty list must not count as completion: with no quest to look at, the checks below would
  // all pass and end the first steps for good.
  if (Record().HasCompletedFtue || Achievements().All().empty()) return false;
  for (const QuestsGroup& group : Groups(QuestCategory::FTUE))
    if (!std::ranges::all_of(group.Quests, &Achievement::IsClaimed)) return false;
  if (const Achievement* const steps = CumulativeQuest(QuestCategory::FTUE); steps && !steps->IsClaimed()) return false;
  Record().HasCompletedFtue = true;
  SaveRecord();
  return true;
}

// ---- the day ----

Task<> BackendDailyQuestsService::FollowTheDays() {
  UpdateLifetimeQuests();  // the last game may have been killed after a statistic had changed
  return KeepDoing(*this, &BackendDailyQuestsService::BeginDayWhenItIsTime, 5, "[DailyQuests] A new day");
}

// Any quest of the category will do, because its end is taken as the end of the day. Null if the
// backend has no daily quests.
const Achievement* BackendDailyQuestsService::QuestOfToday() {
  return Achievements().FindByCategory(BackendNameOf(QuestCategory::Daily));
}

// The order matters: former days are paid before new quests replace the old ones in the record,
// and also while quests are locked. Without a daily quest in the backend nothing happens, not even
// a payment.
Task<> BackendDailyQuestsService::BeginDayWhenItIsTime() {
  const Achievement* const any = QuestOfToday();
  if (!any) co_return;
  // Read before the first co_await, so that the pointer is not used after the list may have
  // changed.
  const bool isOver = any->Ends <= ServerClock::CurrentTime();
  if (isOver) Log("[DailyQuests] Will refresh now");
  // Happens once after the start, for days that ended while the game was closed, and then whenever
  // the known day has run out.
  if (!hasPaidFormerDays_ || isOver) co_await PayFormerDays();
  // Claims what is still open in the season when a new day meets a newly opened group, and keeps
  // it for the hub.
  if (IsDayOver() && HasNewContent(QuestCategory::Season))
    KeepForHub(co_await ClaimAll([](QuestCategory category, auto) { return category == QuestCategory::Season; }));
  if (!AccountLevelService::IsUnlocked(FeatureUnlockKey::Unlocks_Quests)) co_return;
  const Achievement* const steps = CumulativeQuest(QuestCategory::Daily);
  // Picks only if there is no cumulative quest or if its end differs from the recorded one.
  const bool hasNewSteps = (!steps || Record().NextCumulativeResetTime != steps->Ends) && PickNewCumulativeQuest();
  // A statement of its own, so that the day is picked even if a new cumulative quest was. Joined
  // by "||", the second pick would be skipped.
  const bool hasNewQuests = IsDayOver() && PickDay();
  if (!hasNewSteps && !hasNewQuests) co_return;
  SaveRecord();
  OnFullRefresh();
  OnAttentionNeeded(hasNewQuests || DailyQuestsService::ShouldShowCallToAction());
}

// Compares ends instead of asking the clock: the day is over once the backend shows quests with
// another end than the recorded one. It also counts as over if the first group has none of the
// recorded quests.
bool BackendDailyQuestsService::IsDayOver() const {
  const Achievement* const today = QuestOfToday();
  return today && (Record().NextDailyResetTime != today->Ends || Groups(QuestCategory::Daily)[0].Quests.empty());
}

// The backend pays all finished quests of former days, also for a run that lasted past midnight or was reported days
// later.
Task<> BackendDailyQuestsService::PayFormerDays() {
  // Nothing waits between this check and the next line, so no other claim on the same thread can
  // slip in between.
  co_await Until([this] { return !isClaiming_; });
  const Busy busy(isClaiming_);
  Log("[DailyQuests] Will claim pending quests");
  KeepForHub(co_await ClaimFormer());
  // Reached only if the claim succeeded. After an exception it stays false, and the next round
  // tries again.
  hasPaidFormerDays_ = true;
}

// Several payments add up until the hub takes them. An empty one raises no event.
void BackendDailyQuestsService::KeepForHub(const services::GrantedReward& paid) {
  Rewards::AddTo(paidAtMidnight_, paid);
  if (!paid.Currencies.empty() || !paid.Items.empty()) OnMidnightPaid();
}

// Empties the store while reading it, so the same rewards are not handed out twice.
services::GrantedReward BackendDailyQuestsService::TakeMidnightRewards() { return std::exchange(paidAtMidnight_, {}); }

bool BackendDailyQuestsService::PickNewCumulativeQuest() {
  auto& record = Record();
  std::vector<const Achievement*> steps = AllOf(QuestCategory::Daily, false);
  // Avoids the former quest only if there is another choice. A single one may be picked again,
  // instead of leaving the day without any.
  if (steps.size() > 1)
    std::erase_if(steps, [&](const Achievement* one) { return one->Id == record.CurrentCumulativeQuest; });
  if (steps.empty()) return false;
  const Achievement* const picked = RandomUtilities::GetRandomItem(steps);
  record.CurrentCumulativeQuest = picked->Id;
  record.NextCumulativeResetTime = picked->Ends;
  Log("[DailyQuests] Picked new cumulative quest");
  return true;
}

bool BackendDailyQuestsService::PickDay() {
  auto& record = Record();
  std::vector<std::string> quests = PickNewDailyQuests(record.CurrentDailyQuests);
  // Leaves the record as it was, so IsDayOver stays true and the next round tries again.
  if (quests.empty()) return false;
  record.CurrentDailyQuests = std::move(quests);
  // The ids were taken from the list just now, with no co_await in between, so Find cannot return
  // null here.
  record.NextDailyResetTime = Find(record.CurrentDailyQuests[0])->Ends;
  record.AreThereNewDailyQuests = true;
  Log("[DailyQuests] Picked new quests");
  Log(Format("[DailyQuests] Server time offset: {0} seconds", ServerClock::ServerTimeOffset()));
  const std::int64_t wait = record.NextDailyResetTime - ServerClock::CurrentTime();
  Log(Format("[DailyQuests] Will refresh in {0}", TimeSpan::FromSeconds(static_cast<double>(wait)).ToString()));
  for (const std::string& id : record.CurrentDailyQuests) LogQuest("start", *Find(id));
  return true;
}

std::vector<std::string> BackendDailyQuestsService::PickNewDailyQuests(const std::vector<std::string>& excluded) const {
  std::vector<const Achievement*> pool = AllOf(QuestCategory::Daily, true);
  // The shuffle makes the choice random, since the loop below simply takes the first quests that
  // fit.
  RandomUtilities::Shuffle(pool);

  std::vector<std::string> picked;
  std::set<std::string> counted;  // no two quests of a day count the same
  for (const Achievement* const quest : pool) {
    if (picked.size() == QuestsADay) break;
    // Claimed quests and those of the former day are left out, even if fewer than five remain.
    if (quest->IsClaimed() || std::ranges::count(excluded, quest->Id)) continue;
    // Support is tested first, so an unknown quest does not use up its criteria. Of three quests
    // that count coins, coins and jumps, two are picked.
    if (IsQuestSupported(*quest) && counted.insert(quest->Property("criteria")).second) picked.push_back(quest->Id);
  }
  return picked;
}

// ---- rewards ----

BackendDailyQuestsService::Claimable BackendDailyQuestsService::FindClaimable(const Wanted& isWanted) const {
  // Collects the ids to claim and the progress that these claims bring to the cumulative quests.
  // Nothing is changed yet: ClaimAll sends both in one request.
  Claimable found;
  for (const auto& [name, category] : NamesOf(QuestCategory())) {
    if (!IsCategoryEnabled(category)) continue;
    const auto add = [&, category = category](const services::SubAchievement& one) {
      const bool isFound = one.CanBeClaimed() && isWanted(category, one.Id);
      if (isFound) found.Ids.push_back(one.Id);
      return isFound;
    };
    // The predicate also stores the id, so one pass both collects the quests and counts them.
    const auto quests =
        std::ranges::count_if(ActiveQuests(category), [&](const Achievement* one) { return add(*one); });
    const Achievement* const counted = CumulativeQuest(category);
    if (!counted) continue;
    // Claiming these quests may complete steps of the day, which are claimed together with them.
    Achievement steps = *counted;
    // Works on the copy. If 3 quests are claimed, with a step at 1 of 2 and the whole at 0 of 4,
    // the step gets 1 and the whole gets 2. The step is then complete, and the check below can
    // find it.
    for (const auto& [step, amount] : steps.CalculateSubAchievementUpdates(quests)) {
      found.Progress.emplace_back(step, amount);
      if (step == steps.Id) steps.Count += amount;
      for (services::SubAchievement& one : steps.SubAchievements) one.Count += one.Id == step ? amount : 0;
    }
    // Steps have to be wanted too, so claiming a single quest adds progress to them without
    // claiming them.
    for (const services::SubAchievement& one : steps.SubAchievements) add(one);
    add(steps);
  }
  return found;
}

Task<services::GrantedReward> BackendDailyQuestsService::Claim(std::string id) {
  // Includes the steps of the quest, so claiming a cumulative quest also takes its finished steps.
  std::vector<std::string> ids{id};
  if (const Achievement* const quest = Find(id))
    for (const services::SubAchievement& step : quest->SubAchievements) ids.push_back(step.Id);
  try {
    // An empty id asks for everything that can be claimed.
    co_return co_await ClaimAll(
        [ids](QuestCategory, std::string_view one) { return ids[0].empty() || std::ranges::count(ids, one) > 0; });
  } catch (const Cancelled&) {
    // Being cancelled is no failure of the claim, so it causes no refresh.
    throw;
  } catch (const std::exception&) {
    OnFullRefresh();
    throw;
  }
}

Task<services::GrantedReward> BackendDailyQuestsService::ClaimAll(Wanted isWanted) {
  co_await Until([this] { return !isClaiming_; });
  const Busy busy(isClaiming_);
  // Searched only after the wait, because the claim before this one may have taken some of the
  // same quests.
  const Claimable wanted = FindClaimable(isWanted);
  if (wanted.Ids.empty()) co_return services::GrantedReward();
  Log(Format("[DailyQuests] Will claim {0} from {1}", wanted.Ids.size(), wanted.Ids[0]));

  const std::string request = Guid::Random().ToString();
  // Noted before the request is sent, under the id with which CountClaim later marks it as
  // counted.
  UncountedEvents::Keep(request, {{MetaGameEvents::QuestClaimed, std::ssize(wanted.Ids)}});
  std::exception_ptr refusal;
  services::GrantedReward reward;
  try {
    reward = co_await Achievements().Claim(wanted.Ids, wanted.Progress, request);
  } catch (const services::BackendError&) {
    // A handler cannot contain co_await, so the error is kept and dealt with after the block.
    // Errors of other kinds leave the method at once.
    refusal = std::current_exception();
  }
  if (!refusal) {
    CountClaim(request, wanted.Ids, reward);
  } else {  // a new day has begun meanwhile, so the quests are paid as those of a former day
    reward = co_await ClaimFormer();
    // If former days pay nothing either, the player gets the original error instead of an empty
    // reward.
    if (reward.Currencies.empty() && reward.Items.empty()) std::rethrow_exception(refusal);
  }
  co_return reward;
}

// The device remembers the request id until the claims are counted. If the game is killed before that, the next one
// asks again under this id, and the backend gives it the same answer.
Task<services::GrantedReward> BackendDailyQuestsService::ClaimFormer() {
  static constexpr const char* Key = "ClaimOfFormerQuests";
  if (!preferences->Has(Key)) preferences->SetText(Key, Guid::Random().ToString());
  const std::string request = preferences->GetText(Key);
  const auto [claimed, reward] =
      co_await Achievements().ClaimFormer(Record().CurrentCumulativeQuest.value_or(""), request);
  // Counting has to come before the key is deleted. If the request throws, neither happens, and
  // the next attempt uses the same id.
  CountClaim(request, claimed, reward);
  preferences->Delete(Key);
  co_return reward;
}

// Existing reports know the kinds of claimed quests by their short names: "Daily".
static Achievement WithShortCategory(Achievement quest) {
  // Changes only the copy passed in: "Quests_Daily" becomes "Daily". An unknown category stays as
  // it is.
  for (const auto& [name, category] : NamesOf(QuestCategory()))
    if (BackendNameOf(category) == quest.Category) quest.Category = name;
  return quest;
}

void BackendDailyQuestsService::CountClaim(const std::string& request, const std::vector<std::string>& claimed,
                                           const services::GrantedReward& reward) const {
  // Without claims nothing is reported, and the request id is not marked as counted.
  if (claimed.empty()) return;
  GameEventSystem::Report(MetaGameEvents::QuestClaimed, static_cast<float>(claimed.size()), 0);
  UncountedEvents::Count(request);

  for (const std::string& id : claimed) {
    Analytics::MetaPlayerProgressionEvent progression;
    // A step of the day is no quest. Quests of a former season are unknown by now.
    if (const Achievement* const quest = Find(id); quest && HasCriteria(*quest)) {
      // `reward` is the sum of all claims. So of several quests each is reported with the rewards that it promised.
      const services::GrantedReward promised{.Items = quest->Reward.Always};
      // With a single claim the sum is exactly its reward, so what was really paid is reported.
      LogQuest("claim_reward", WithShortCategory(*quest),
               Rewards::SerializeRewardsAmounts(claimed.size() == 1 ? reward : promised));
      progression.XpEarned = static_cast<int>(AmountOf(quest->Reward.Always, "xp"));
    }
    const services::SubAchievement* const known = Achievements().Find(id);
    progression.ProgressionType = "Quest";
    progression.Action = "RewardClaimed";
    progression.AchievementId = id;
    // An id that the backend no longer knows still gets its report, with an empty reward id.
    progression.RewardId = known ? known->Property("reward_id") : "";
    // With 120 towards the next level and 30 earned, this reports 150. Steps of the day and
    // unknown quests add no earned points of their own.
    progression.NewValue = progression.XpEarned + Services().Resolve<AccountLevelService>().ProgressToNextLevel().Has;
    LogProgression(progression);
  }
}

}  // namespace Vantor::Quests
