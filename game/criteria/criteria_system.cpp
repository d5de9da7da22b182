/*
 * Counts events for the trackers that clients supply, in two separate parts. Account events are
 * heard from construction on: each one asks the clients for matching trackers, fills in total,
 * change and request id, and hands them back at once. Run events are heard between Start and Stop:
 * Start collects the trackers and indexes them by trigger, Count changes those whose conditions
 * pass, and Stop returns them to their clients. The index and the lists per client share the same
 * tracker objects, so a count made through one shows in the other. The PrepareRequests overloads
 * forecast what the clients would send.
 */
#include "game/criteria/criteria_system.h"

#include <algorithm>
#include <any>

#include "engine/text/numbers.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "game/account/purse/uncounted_events.h"
#include "game/game_events.h"
#include "game/guards/enemy_events.h"
#include "game/perks/choice/perk_choice_moment_conductor.h"
#include "game/runner/events/elevation_event_provider.h"
#include "game/runner/spawning/i_chosen_runner.h"

namespace Vantor::Criteria {

using enum CriteriaTrigger;

const std::string& CriteriaSystem::Name() const {
  static const std::string name = "CriteriaSystem";
  return name;
}

// ---- account ----

CriteriaSystem::CriteriaSystem() {
  using Events = MetaGameEvents;
  const std::pair<int, CriteriaTrigger> account[] = {{Events::CharactersUpdated, UnlockRunner},
                                                     {Events::PetsUpdated, UnlockPet},
                                                     {Events::PerksUpdated, UnlockPerk},
                                                     {Events::RankUpdated, RankReached},
                                                     {Events::QuestCompleted, CompleteQuest},
                                                     {Events::PetEquipped, EquipPet},
                                                     {Events::CharacterUpgraded, UpgradeRunner},
                                                     {Events::BattlePassUnlocked, UnlockBattlePass},
                                                     {Events::DailyLoginStreak, DailyLoginStreak},
                                                     {Events::IAWatched, InterstitialWatched},
                                                     {Events::RVWatched, RewardedVideoWatched},
                                                     {Events::IAWatchAttempt, InterstitialWatchAttempt},
                                                     {Events::RVWatchAttempt, RewardedVideoWatchAttempt},
                                                     {Events::EggHatched, EggHatched},
                                                     {Events::AccountLeveledUp, AccountLeveledUp},
                                                     {Events::PetMerged, PetMerged},
                                                     {Events::CollectedFreeBundle, CollectedFreeBundle},
                                                     {Events::QuestClaimed, QuestClaimed},
                                                     {Events::GearOwned, GearOwned},
                                                     {Events::TotalGearUpgrades, TotalGearUpgrades},
                                                     {Events::LifetimePurchases, LifetimePurchases},
                                                     {Events::TotalCoinsSpent, TotalCoinsSpent},
                                                     {Events::TotalGemsSpent, TotalGemsSpent}};
  for (const auto& [event, trigger] : account) {
    // The trigger is captured by value, since the table is gone when the constructor returns.
    GameEventSystem::ListenFor(event, [this, trigger](const auto* data) {
      OnAccountEvent(trigger, data);
    }).SetOwner(this);
    // Every row adds a handler here, and the one whose event is being prepared answers. The
    // request id comes from the trigger's name, the same lookup that OnAccountEvent falls back on,
    // so forecast and real request agree.
    UncountedEvents::Preparing.Add(this, [=, this](int prepared, std::int64_t change, auto& requests) {
      if (prepared == event)
        PrepareRequests(trigger, change, UncountedEvents::RequestFor(NameOfEnum(trigger)), requests);
    });
  }
  // A second listener beside the table row: the row counts EquipPet, this one refreshes the ids
  // that Passes compares.
  GameEventSystem::ListenFor(Events::PetEquipped, [this](const auto*) { ReadRunnerAndPet(); }).SetOwner(this);
}

template <class F>
void CriteriaSystem::EachThatCounts(CriteriaTrigger trigger, std::int64_t change, std::int64_t total,
                                    const std::string& request, F tell) const {
  // Loops over a copy, so a client may register another one from within its callback. The newcomer
  // takes part from the next event on.
  for (const Client& client : std::vector(Clients_)) {
    if (!client) continue;
    const ICriteriaClient::StaticTrackers trackers = client->GetStaticTrackersForCriteria(trigger);
    for (const auto& tracker : trackers) {
      // Overwrites what the tracker held from an earlier event. The client is told only after its
      // whole list is filled.
      tracker->TotalValue = total;
      tracker->ValueChange = change;
      tracker->Request = request;
    }
    if (!trackers.empty()) tell(*client, trackers);
  }
}

// The third argument of an event may be a request id, under which it is booked once.
static std::string RequestOf(const IGameEventData* data) {
  const auto* const event = dynamic_cast<const GenericGameEventData*>(data);
  const EventArguments arguments = event ? event->RawData() : EventArguments();
  // The pointer form of any_cast gives null instead of throwing if the argument holds another
  // type. It has to be exactly a std::string; a character pointer would not be recognised.
  const auto* const request = arguments.size() > 2 ? std::any_cast<std::string>(&arguments[2]) : nullptr;
  return request ? *request : "";
}

void CriteriaSystem::OnAccountEvent(CriteriaTrigger trigger, const IGameEventData* data) {
  const auto* const value = dynamic_cast<const IGameEventData::IValueProvider*>(data);
  if (!value) return;
  const std::int64_t change = ToInt64(value->ValueChange()), total = ToInt64(value->Total());
  // A change of 0 with a total of 5 still goes on, as a tracker may follow the total alone.
  if (change == 0 && total == 0) return;
  std::string request = RequestOf(data);
  if (request.empty()) request = UncountedEvents::RequestFor(NameOfEnum(trigger));
  EachThatCounts(trigger, change, total, request,
                 [](ICriteriaClient& client, const auto& trackers) { client.OnStaticTrackersUpdate(trackers); });
}

void CriteriaSystem::PrepareRequests(CriteriaTrigger trigger, std::int64_t change, const std::string& request,
                                     nlohmann::ordered_json& requests) const {
  // The total is passed as 0, because the caller of a forecast supplies only the change.
  EachThatCounts(trigger, change, 0, request, [&](ICriteriaClient& client, const auto& trackers) {
    client.PrepareStaticRequests(trackers, requests);
  });
}

// ---- run ----

struct RunEvent {
  int Event;
  CriteriaTrigger Trigger;
  CriteriaModifier Breaks = CriteriaModifier::Unknown;  // the run no longer meets this condition after the event
  // Factor for the value change of the event. An event that carries no value counts as this number
  // itself, so as 1 by default.
  double Times = 1;
};
static std::vector<RunEvent> RunEvents() {
  using Events = GameEvents;
  using enum CriteriaModifier;
  // A row with a condition does two things: CollectCoins counts the coins and also ends NoCoins.
  // As an example of the factor, 0.25 s of airtime are counted as 0.25 * 1000 = 250.
  return {{Events::RunDistanceChanged, RunDistance},
          {Events::CollectCoins, CollectCoins, NoCoins},
          {CoreEvents::GainScore, GainScore},
          {Events::Jump, Jump},
          {Events::Slide, Slide},
          {Events::Revive, Revive, OneHeart},
          {Events::DestroyObstacle, DestroyObstacles},
          {Events::AirtimeChanged, SpendAirtime, CriteriaModifier::Unknown, 1000},  // from seconds to milliseconds
          {Events::PerkChoiceComplete, ChoosePerk, NoPerks},
          {Events::CollectPowerUp, CollectPowerUp, NoPowerups},
          {Events::SlideUnderObstacle, SlideUnderObstacle},
          {CoreEvents::JumpPadUsed, JumpPadUsed},
          {Events::PetEggCollected, FindEgg},
          {Events::HeartsGained, HeartsGained},
          {Events::HeartsLost, HeartsLost},
          {CoreEvents::JunctionTaken, JunctionsTaken}};
}

// A run trigger that gets counted without a row must be added to Others. Otherwise
// IsStaticCriteria, which takes every valid trigger not found here, would claim it for the
// account.
bool IsRunCriteria(CriteriaTrigger trigger) {
  // Stop and ListenToRun count these without a row in RunEvents.
  static constexpr CriteriaTrigger Others[] = {RunCompleted,  KillEnemies,      PetEnemyKill,  ElevationGained,
                                               ElevationLost, ElevationReached, ElevationDived};
  return std::ranges::count(Others, trigger) > 0 || std::ranges::count(RunEvents(), trigger, &RunEvent::Trigger) > 0;
}
bool IsStaticCriteria(CriteriaTrigger trigger) { return IsValid(trigger) && !IsRunCriteria(trigger); }

void CriteriaSystem::Start() {
  // Needed when the previous run was not stopped: its listeners would otherwise stay beside the
  // new ones.
  StopListening();
  ClientTrackers_.clear();
  RunValueTrackers_.clear();
  broken_.clear();
  ReadRunnerAndPet();
  for (const Client& client : Clients_) {
    if (!client) continue;
    // The reference holds only until the next emplace_back, which may move the elements, so it is
    // not used beyond this pass of the loop.
    const auto& trackers = ClientTrackers_.emplace_back(client, client->GetRunValueTrackers()).second;
    for (const auto& tracker : trackers) RunValueTrackers_[tracker->Criteria].push_back(tracker);
  }
  // Comes after the index is filled, so that the first event already finds its trackers.
  ListenToRun();
  IsTrackingRun_ = true;
}

// Also called during a run, in which a lesson may bring the first pet.
void CriteriaSystem::ReadRunnerAndPet() {
  const auto* const chosen = ServiceLocator::Find<IChosenRunner>();
  // Without a chosen runner the former ids stay in place.
  if (!chosen) return;
  runner_ = chosen->Id();
  pet_ = chosen->PetKind();
}

void CriteriaSystem::Stop() {
  // Clears the flag and tests its old value in one step, so a second Stop, or one without a Start,
  // does nothing and the clients get their trackers once.
  if (!std::exchange(IsTrackingRun_, false)) return;
  // Has to come before the index is cleared, because Count looks the trackers up there. Conditions
  // apply here too: after a coin was collected, a tracker with NoCoins does not count the
  // completed run.
  Count(RunCompleted, 1);
  StopListening();
  RunValueTrackers_.clear();
  // The list is taken out of the member first. A client that starts a new run from its callback
  // then fills a new list, not the one being walked.
  for (auto& [client, trackers] : std::exchange(ClientTrackers_, {})) {
    if (client) client->OnRunTrackersUpdated(std::move(trackers));
  }
}

void CriteriaSystem::PrepareRequests(nlohmann::ordered_json& requests) const {
  // Copies the list, but its pointers still lead to the real trackers. Replacing a pointer below
  // therefore leaves the run's own list as it was.
  for (auto [client, trackers] : ClientTrackers_) {
    // The run reports RunCompleted only at its end, so copies of the trackers count it here.
    for (auto& tracker : trackers) {
      // Passes null for the event, as Stop does through Count, so the forecast applies the same
      // conditions as the real end.
      if (tracker->Criteria != RunCompleted || !Passes(*tracker, nullptr)) continue;
      // Adding to the original would count the completion twice, here and in Stop. With a copy the
      // forecast shows 1 while the run's tracker stays at 0.
      tracker = tracker->Copy();
      tracker->UpdateRunValue(1);
    }
    if (client) client->PrepareRequests(trackers, requests);
  }
}

// Remembers the event so that StopListening can end it. Account listeners do not go through here,
// as they must outlast the run.
void CriteriaSystem::Listen(int event, std::function<void(const IGameEventData*)> count) {
  GameEventSystem::ListenFor(event, std::move(count)).SetOwner(this);
  events_.push_back(event);
}
void CriteriaSystem::StopListening() {
  for (const int event : std::exchange(events_, {})) GameEventSystem::StopListening(event, this);
}

void CriteriaSystem::ListenToRun() {
  for (const RunEvent& row : RunEvents()) {
    // The row is captured by value, because the vector from RunEvents lives only as long as this
    // loop.
    Listen(row.Event, [this, row](const IGameEventData* data) {
      const auto* const value = dynamic_cast<const IGameEventData::IValueProvider*>(data);
      const double change = value ? value->ValueChange() * row.Times : row.Times;
      // Done before counting, so the event that breaks a condition is itself not counted by
      // trackers that demand it: CollectCoins with NoCoins stays at 0. A change of 0 breaks
      // nothing.
      if (change != 0 && row.Breaks != CriteriaModifier::Unknown) broken_.insert(row.Breaks);
      Count(row.Trigger, change, data);
    });
  }
  Listen(GameEvents::EnemyKilled, [this](const IGameEventData* data) {
    const auto* const kill = dynamic_cast<const Enemies::EnemyKilledEventData*>(data);
    // A kill goes to one trigger only: those by the pet do not add to KillEnemies.
    if (kill) Count(kill->ByPet() ? PetEnemyKill : KillEnemies, 1, data);
  });
  Listen(GameEvents::ElevationChanged, [this](const IGameEventData* data) {
    const auto* const height = dynamic_cast<const ElevationEventArgs*>(data);
    if (!height) return;
    // A climb of 3 to a highest point of 12 adds 3 to ElevationGained and sets ElevationReached to
    // 12. The second is absolute, since the event already reports the extreme value.
    if (height->ElevationDelta > 0) {
      Count(ElevationGained, height->ElevationDelta);
      Count(ElevationReached, height->HighestElevation, nullptr, true);
    } else if (height->ElevationDelta < 0) {
      // Signs are turned because trackers count upwards: a delta of -4 with a lowest point of -7
      // adds 4 to ElevationLost and sets ElevationDived to 7.
      Count(ElevationLost, -height->ElevationDelta);
      Count(ElevationDived, -height->LowestElevation, nullptr, true);
    }
  });
}

void CriteriaSystem::Count(CriteriaTrigger trigger, double value, const IGameEventData* data, bool absolute) {
  const auto trackers = RunValueTrackers_.find(trigger);
  // A value of 0 is skipped for absolute counts as well, so it does not reset a tracker.
  if (trackers == RunValueTrackers_.end() || value == 0) return;
  for (const auto& tracker : trackers->second) {
    if (!Passes(*tracker, data)) continue;
    absolute ? tracker->SetRunValue(value) : tracker->UpdateRunValue(value);
  }
}

bool CriteriaSystem::Passes(const Criterion& criterion, const IGameEventData* data) const {
  // A criterion without a FilterId accepts any id.
  const auto fits = [&](const std::string& who) { return !criterion.FilterId || *criterion.FilterId == who; };
  // One broken condition is enough to refuse. Conditions enter broken_ only through the rows of
  // RunEvents and stay there until the next Start.
  for (const CriteriaModifier modifier : criterion.Modifiers) {
    if (broken_.contains(modifier)) return false;
  }
  switch (criterion.Filter) {
    case CriteriaFilter::None: return true;
    case CriteriaFilter::UsingCharacter: return fits(runner_);
    // Unlike the runner, a missing pet fails even if the criterion names no particular one.
    case CriteriaFilter::UsingPet: return !pet_.empty() && fits(pet_);
    case CriteriaFilter::UsingPerk: {
      // For null or another kind of event the cast gives null and the id is empty. A criterion
      // that names a perk then fails, while one without a FilterId passes.
      const auto* const chosen = dynamic_cast<const PerkChoice::PerkChosenEventData*>(data);
      return fits(chosen ? chosen->ChosenPerkStringID : "");
    }
    // A filter that is not understood counts nothing, rather than everything.
    case CriteriaFilter::Unknown: break;
  }
  return false;
}

}  // namespace Vantor::Criteria
