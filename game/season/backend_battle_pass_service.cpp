/*
 * Turns live events and achievement records into a list of seasons, and light from the purse into
 * levels. LoadLiveEvents settles the current season and stores it in the saved record.
 * LoadBattlePassData then builds AllBattlePasses_ anew from achievements and inventory, tells the
 * listeners and has the light counted. Changes of achievements or inventory lead to the same
 * rebuild, so no pass is altered in place. AddXPToActiveBattlePass and Claim send their changes to
 * the achievements system and then look at the list again.
 */
#include "game/season/backend_battle_pass_service.h"

#include <algorithm>

#include "engine/data/json_text.h"
#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/log_progression.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/game_events.h"
#include "game/keep_doing.h"
#include "game/server_clock.h"
#include "services/backend/backend_error.h"
#include "services/live/satori_system.h"

namespace Vantor::BattlePass {

using AccountLevel::AccountLevelService;
using AccountLevel::FeatureUnlockKey;
using CustomMetaData::CustomMetaDataSystem;
using Progression::ServerClock;
using services::SubAchievement;

// Category marks both the achievements and the live events that belong to seasons. PremiumSuffix
// ends the id of a premium reward, and Light is the id of the currency in the purse.
static constexpr std::string_view Category = "Battle_Pass", PremiumSuffix = "_Premium", Light = "bxp";

template <class T>
static T& Resolve() {
  return Services().Resolve<T>();
}
static AchievementsSystem& Achievements() { return Resolve<AchievementsSystem>(); }
// Gives the record itself, not a copy. A change made through it has to be followed by SaveRecord.
static CustomMetaData::BattlePassPersistentData& Record() { return CustomMetaDataSystem::Instance()->BattlePass(); }
static void SaveRecord() { CustomMetaDataSystem::Instance()->SaveBattlePassData(); }
static bool IsUnlocked() { return AccountLevelService::IsUnlocked(FeatureUnlockKey::Unlocks_BattlePass); }

BackendBattlePassService::BackendBattlePassService() {
  // Created before the handlers below are added, because LoadBattlePassData and OnFeatureUnlocked
  // both use light_. The first function tells whether a season can take light at all, which
  // AddXPToActiveBattlePass relies on.
  light_ = MakeOwned<CountedCurrency>(
      std::string(Light), [this] { return ActiveBattlePass() != nullptr; },
      [this](std::int64_t amount) { return AddXPToActiveBattlePass(amount); });
  Achievements().Changed.Add(this, &BackendBattlePassService::LoadBattlePassData);
  Resolve<InventorySystem>().Observe(this, &BackendBattlePassService::OnInventoryChanged);
  Resolve<AccountLevelService>().OnFeatureUnlocked.Add(this, &BackendBattlePassService::OnFeatureUnlocked);
  if (!IsUnlocked()) Log("[BattlePass] Feature not unlocked yet");
}
const std::string& BackendBattlePassService::Name() const {
  static const std::string name = "BattlePass";
  return name;
}

void BackendBattlePassService::OnFeatureUnlocked(FeatureUnlockKey key) {
  if (key != FeatureUnlockKey::Unlocks_BattlePass) return;
  Log("[BattlePass] Feature was unlocked");
  OnUpdated();
  GameEventSystem::Report(MetaGameEvents::BattlePassUnlocked, 1, 1);
  // ActiveBattlePass was null while the feature was locked, so the light in the purse had no
  // season to go to until now.
  light_->Count();
}

// ---- the current season ----

// 0 or less without a season, or after its end.
static std::int64_t SecondsUntilEnd() {
  return Record().HasLiveEvent() ? Record().CurrentLiveEvent->EndTime - ServerClock::CurrentTime() : 0;
}

Task<> BackendBattlePassService::FollowTheSeasons() {
  return KeepDoing(*this, &BackendBattlePassService::AskForNextSeason, 10, "[BattlePass] The season");
}

// The events are loaded at least once after each start, because the end of the current season may have changed.
Task<> BackendBattlePassService::AskForNextSeason() {
  // Once the events have been loaded, nothing is asked again until the stored season has run out.
  if (hasAsked_ && SecondsUntilEnd() > 0) co_return;
  co_await LoadLiveEvents();
  // Set only after the load, so that a load that throws is tried again at the next call, even in
  // the middle of a season.
  hasAsked_ = true;
}

Task<> BackendBattlePassService::SyncBattlePassService() {
  co_await LoadLiveEvents();
  // LoadLiveEvents returns early if the season is unchanged, so the list is rebuilt here in any
  // case.
  LoadBattlePassData();
}

// The current season is the one that began last. It stays the current one after its end, until the next begins.
Task<> BackendBattlePassService::LoadLiveEvents() {
  // Starts from the stored season, so an answer without a usable event leaves that season in
  // place.
  std::optional<CustomMetaData::BattlePassLiveEvent> newest = Record().CurrentLiveEvent;
  const std::vector<services::LiveEvent> events = co_await services::SatoriSystem::Current()->GetLiveEvents();
  forcedEvent_.reset();
  for (const services::LiveEvent& event : events) {
    // Values that are not JSON objects are passed over without a log entry. Objects of another
    // form end up in the catch below.
    if (!Trim(event.Value).starts_with("{")) continue;
    CustomMetaData::BattlePassLiveEvent season;
    try {
      season = FromJson<CustomMetaData::BattlePassLiveEvent>(event.Value);
    } catch (const Error& problem) {  // other events may use the same names for values of another form
      Log(Format("[BattlePass] No season: {0}", problem.what()));
      continue;
    }
    if (season.Category != Category) continue;
    // The times come from the event itself and replace whatever its value says about them.
    season.StartTime = event.Begins;
    season.EndTime = event.Ends;
    // An equal start is let through, so a season whose end has been moved replaces its stored
    // form. If the stored season began at 100, an event that began at 90 is skipped, while one
    // that began at 100 with a new end is taken.
    if (newest && season.StartTime < newest->StartTime) continue;
    if (newest != season)
      Log(Format("[BattlePass] Received Live Event: {0} {1} - {2}", event.Name, event.Begins, event.Ends));
    newest = season;
  }
  // Without a change there is nothing to save, and listeners are not disturbed.
  if (!newest || newest == Record().CurrentLiveEvent) co_return;
  Log("[BattlePass] The season is " + newest->BattlePassId);
  Record().CurrentLiveEvent = newest;
  Record().PendingLevelUpAnimation = false;  // it was a rise in the former season
  SaveRecord();
  LoadBattlePassData();
}

void BackendBattlePassService::DebugForceBattlePassLiveEvent(CustomMetaData::BattlePassLiveEvent event) {
  forcedEvent_ = std::move(event);
  LoadBattlePassData();
}
const std::optional<CustomMetaData::BattlePassLiveEvent>& BackendBattlePassService::CurrentBattlePassLiveEvent() const {
  // A forced event decides which pass counts as current. SecondsUntilEnd still reads the stored
  // season.
  return forcedEvent_ ? forcedEvent_ : Record().CurrentLiveEvent;
}

std::int64_t BackendBattlePassService::SecondsLeft() const {
  // The stored season stays current after its end, when the difference turns negative, so it is
  // cut off at 0.
  return IsUnlocked() ? std::max<std::int64_t>(0, SecondsUntilEnd()) : 0;
}

// ---- all seasons ----

static Pass PassFrom(const Achievement& record, const std::string& current) {
  Pass pass{.Id = record.Id,
            .Name = record.Name,
            .PremiumItemID = record.Property("premium_item_id"),
            .BannerTitle = record.Property("banner_title"),
            .IntroTitle = record.Property("intro_popup_title"),
            .IntroDescription = record.Property("intro_popup_description")};
  using enum BattlePassState;
  // Ids are compared as text, so they have to sort in the order of the seasons: "S09" comes before
  // "S10", but "S9" would come after it.
  pass.State = pass.Id < current ? Archived : pass.Id == current ? Current : Future;
  // A premium reward has no link to its free one except its place: it joins the last free reward
  // before it. The order of the records therefore matters, and a premium reward ahead of the first
  // free one is dropped.
  for (const SubAchievement& reward : record.SubAchievements) {
    if (!reward.Id.ends_with(PremiumSuffix)) {
      pass.Steps.push_back({.Free = reward});
    } else if (!pass.Steps.empty()) {
      pass.Steps.back().Premium = reward;
    }
  }
  // Steps that can be claimed without light count as reached too, so a season with such a first
  // step starts at level 1.
  pass.Level = static_cast<int>(std::ranges::count_if(pass.Steps, &Pass::Step::IsReached));
  const auto& items = Resolve<InventorySystem>().Items();
  pass.PremiumPurchased =
      std::ranges::any_of(items, [&](const ItemPtr& item) { return item->Id() == pass.PremiumItemID; });
  return pass;
}

void BackendBattlePassService::LoadBattlePassData() {
  // Without a season no pass can be sorted into archived, current and future.
  if (!CurrentBattlePassLiveEvent()) return;
  std::vector<Pass> all;
  for (const Achievement& record : Achievements().All())
    if (record.Category == Category) all.push_back(PassFrom(record, CurrentBattlePassLiveEvent()->BattlePassId));
  std::ranges::sort(all, {}, &Pass::Id);
  if (AllBattlePasses_.size() != all.size()) {
    for (const Pass& pass : all) Log("[BattlePass] Initialize BattlePass: " + pass.Id);
  }
  // This replaces all passes, so a pointer from ActiveBattlePass is no longer valid after a load.
  // Listeners are told once the new list is in place, and light is counted last so that it meets
  // the new state.
  AllBattlePasses_ = std::move(all);
  OnUpdated();
  UpdateBattlePassPurchasedProperty();
  light_->Count();
}

const Pass* BackendBattlePassService::ActiveBattlePass() const {
  if (!IsUnlocked()) return nullptr;
  const Pass* active = nullptr;
  // A former season that the player has selected wins over the current one, whichever comes first
  // in the list: it overwrites the current one, while the current one is taken only if nothing was
  // found before.
  for (const Pass& pass : AllBattlePasses_) {
    if (pass.State == BattlePassState::Current && !active) active = &pass;
    if (pass.State == BattlePassState::Archived && pass.Id == Record().ReActiveBattlePassId) active = &pass;
  }
  return active;
}

void BackendBattlePassService::SetActiveBattlePass(std::string id) {
  const auto pass = std::ranges::find(AllBattlePasses_, id, &Pass::Id);
  if (pass == AllBattlePasses_.end() || pass->State == BattlePassState::Future) return;
  // The current season is stored as no selection. The player then moves on to the next season when
  // it begins, whereas a selected former season stays active.
  Record().ReActiveBattlePassId = pass->State == BattlePassState::Current ? std::nullopt : std::optional(id);
  Record().ReActivatedAt = ServerClock::CurrentTime();
  // The pending rise belongs to the season that was active before.
  Record().PendingLevelUpAnimation = false;
  SaveRecord();
  OnUpdated();
}

bool BackendBattlePassService::AreTherePastSeasons() const {
  // The current season is counted too, so one begun season gives false and two give true.
  return std::ranges::count_if(AllBattlePasses_,
                               [](const Pass& pass) { return pass.State != BattlePassState::Future; }) > 1;
}

bool BackendBattlePassService::DoOthersHaveClaims() const {
  return std::ranges::any_of(AllBattlePasses_, [active = ActiveBattlePass()](const Pass& pass) {
    return pass.State != BattlePassState::Future && pass.Id != active->Id && pass.HasClaims();
  });
}

bool BackendBattlePassService::IsIntroPopupShown() const {
  const Pass* const active = ActiveBattlePass();
  // A former season that was selected again, or no season at all, counts as announced, so no popup
  // is due.
  if (!active || active->State != BattlePassState::Current) return true;
  // Compares ids as text like PassFrom does. Having seen a later season also settles the earlier
  // ones.
  return Record().LastBattlePassIdPopup && *Record().LastBattlePassIdPopup >= active->Id;
}
void BackendBattlePassService::SetIntroPopupShown() {
  // Needs an active season; ask IsIntroPopupShown first, which gives true without one.
  Record().LastBattlePassIdPopup = ActiveBattlePass()->Id;
  SaveRecord();
}

// Tells live operations whether the player owns the premium side of the current season.
void BackendBattlePassService::UpdateBattlePassPurchasedProperty() {
  // Looks for the current season and not the active one, so a selected former season does not
  // change the answer.
  const auto current = std::ranges::find(AllBattlePasses_, BattlePassState::Current, &Pass::State);
  const bool owned = current != AllBattlePasses_.end() && current->PremiumPurchased && SecondsLeft() > 0;
  const std::string value = owned ? "True" : "False";
  auto* const live = services::SatoriSystem::Current();
  // The order of the tests matters: toldProperty_ changes only if there is a session to send to.
  // Otherwise the value remains untold and goes out at a later call.
  if (live && live->Session() && std::exchange(toldProperty_, value) != value)
    live->UpdateProperties({}, {{"ActiveBPOwned", value}});
}

// ---- light ----

static void LogProgress(const char* action, const std::string& id, std::int64_t xp, std::int64_t value,
                        std::string rewardId = "") {
  Analytics::MetaPlayerProgressionEvent event;
  event.ProgressionType = "BattlePass";
  event.Action = action;
  event.AchievementId = id;
  event.RewardId = std::move(rewardId);
  event.XpEarned = static_cast<int>(xp);
  event.NewValue = static_cast<int>(value);
  LogProgression(event);
}

// The progress that light brings, by step. Both sides get the same, so that a player who buys the premium side later
// finds it at his level.
static Amounts ProgressFor(const Pass& pass, std::int64_t light) {
  Amounts progress;
  for (const Pass::Step& step : pass.Steps) {
    // Fills the steps in order. With 70 light, a step at 60 of 100 takes 40 and the next one gets
    // the remaining 30; after that nothing is left and the other steps are skipped.
    const std::int64_t taken = std::min(step.Free.MaxCount - step.Free.Count, light);
    if (taken <= 0) continue;
    progress.emplace_back(step.Free.Id, taken);
    if (!step.Premium.Id.empty()) progress.emplace_back(step.Premium.Id, taken);
    // A step that can be claimed without light gets progress but uses none up, in line with
    // TotalProgress, which leaves such steps out.
    if (!Lookup(step.Free.Properties, "force_claimable")) light -= taken;
  }
  return progress;
}

// Light in the purse will be added first. Before the season is unlocked, all light waits there.
bool BackendBattlePassService::TakesLight(std::int64_t amount) const {
  if (!ActiveBattlePass()) return true;
  const Pass::Progress all = ActiveBattlePass()->TotalProgress();
  // If the season needs 1000 and has 700 while 200 wait in the purse, 100 more still fit and 101
  // do not.
  return amount + Resolve<EconomySystem>().Balance(Light) <= all.Needs - all.Has;
}

// Light that the active season cannot take any more is lost.
Task<> BackendBattlePassService::AddXPToActiveBattlePass(std::int64_t xp) {
  // A copy, because the exchange can lead to a rebuild of the list, and the old level and progress
  // are needed afterwards.
  const Pass before = *ActiveBattlePass();
  Log(Format("[BattlePass] AddXPToActiveBattlePass {0} {1}", before.Name, xp));
  // Progress and the price in light go out in one exchange. The full amount is taken even if the
  // steps have room for less.
  co_await Achievements().Exchange(ProgressFor(before, xp), {{std::string(Light), -xp}});
  const auto after = std::ranges::find(AllBattlePasses_, before.Id, &Pass::Id);
  // Without a visible gain there is nothing to log or to animate.
  if (after == AllBattlePasses_.end() || after->TotalProgress().Has <= before.TotalProgress().Has) co_return;
  LogProgress("XpEarned", before.Id, xp, after->TotalProgress().Has);
  if (after->Level > before.Level) LogProgress("LevelUp", before.Id, 0, after->Level);
  // An animation that has not been shown yet keeps its starting point. If the player last saw
  // level 3 and rises to 4 and then to 5, PreviousLevel remains 3 and one animation covers both
  // rises.
  if (Record().PendingLevelUpAnimation) co_return;
  Record().PendingLevelUpAnimation = true;
  Record().PreviousLevel = before.Level;
  Record().PreviousLevelXp = static_cast<int>(before.ProgressToNextLevel().Has);
  Record().PreviousLevelMaxXp = static_cast<int>(before.ProgressToNextLevel().Needs);
  SaveRecord();
}

std::optional<BackendBattlePassService::Risen> BackendBattlePassService::PendingLevelUp() const {
  if (!Record().PendingLevelUpAnimation) return std::nullopt;
  return Risen{Record().PreviousLevel, {Record().PreviousLevelXp, Record().PreviousLevelMaxXp}};
}
void BackendBattlePassService::FinishedLevelUpAnimation() {
  Record().PendingLevelUpAnimation = false;
  SaveRecord();
}

// ---- rewards ----

// Called twice: when the player claims the rewards, and when he has received them (`areHis`).
void BackendBattlePassService::LogRewards(const std::vector<std::string>& steps, bool areHis) const {
  const auto log = [&](const Pass& pass, const SubAchievement& reward, const char* side, int tier) {
    if (!std::ranges::count(steps, reward.Id)) return;
    if (areHis) LogProgress("RewardClaimed", reward.Id, 0, 0, reward.Property("reward_id"));
    Analytics::BattlePassEvent event;
    event.EventType = areHis ? "reward_earned" : "claim_reward";
    event.PassType = side;
    event.Tier = tier;
    event.RewardId = reward.Property("reward_id");
    event.BpVersion = pass.Id;
    event.LogEvent();
  };
  for (const Pass& pass : AllBattlePasses_) {
    // The tier starts at 1 and goes up only after the premium side, so both rewards of a step are
    // logged with the same tier.
    for (int tier = 1; const Pass::Step& step : pass.Steps) {
      log(pass, step.Free, "free", tier);
      log(pass, step.Premium, "premium", tier++);
    }
  }
}

Task<services::GrantedReward> BackendBattlePassService::Claim(std::vector<std::string> steps, std::string request) {
  Amounts progress;  // completes the first level, which can be claimed without light
  for (const Pass& pass : AllBattlePasses_) {
    for (const Pass::Step& step : pass.Steps) {
      for (const SubAchievement* const reward : {&step.Free, &step.Premium}) {
        // Searches all seasons, since rewards of former ones can be claimed as well. A reward at 0
        // of 5 that may be claimed without light gets the missing 5 along with the claim.
        if (std::ranges::count(steps, reward->Id) && Lookup(reward->Properties, "force_claimable") &&
            !reward->IsCompleted())
          progress.emplace_back(reward->Id, reward->MaxCount - reward->Count);
      }
    }
  }
  // Kept because steps is moved into the request below, while the ids are still needed for the
  // second log.
  const std::vector<std::string> claimed = steps;
  for (const std::string& step : claimed) Log("[BattlePass] ClaimSubAchievement  " + step);
  LogRewards(claimed, false);
  services::GrantedReward reward;
  try {
    reward = co_await Achievements().Claim(std::move(steps), std::move(progress), std::move(request));
  } catch (const services::BackendError& refusal) {
    LogWarning(std::string("[BattlePass] Claim error: ") + refusal.what());
    // The caller has to learn of the refusal. It also keeps the rewards from being logged as
    // received.
    throw;
  }
  LogRewards(claimed, true);
  co_return reward;
}

}  // namespace Vantor::BattlePass
