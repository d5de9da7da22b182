/*
 * Fills analytics events from the run, the player's data and the event tallies, and sends each
 * with LogEvent. RunsStartAnalyticsEvents comes first, because it stores the time from which
 * LogEndRunAnalytics works out how long the run took. Pick-ups, perk choices and changes of focus
 * are reported as they happen, tied together by the run's ID from Counts(). The reports at the end
 * read the run's summary and pawn, so both must still exist then.
 */
#include "game/run/flow/reports_of_run.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "framework/events/game_event_tallies.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/account/records/daily_login_streak.h"
#include "game/account/records/past_runs.h"
#include "game/analytics/ftue_named_step.h"
#include "game/analytics/reserved_events.h"
#include "game/analytics/run_events.h"
#include "game/characters/characters_system.h"
#include "game/enemies/enemy_gameplay_manager.h"
#include "game/game_events.h"
#include "game/gear/gear_helper.h"
#include "game/perks/choice/perk_choice_ui_controller.h"
#include "game/powers/powers_table.h"
#include "game/powers/values/vn_vars.h"
#include "game/run/flow/runner_game_lifetime.h"
#include "game/runner/events/power_collected_event_data.h"
#include "game/runner/powers/coin_effects.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_blueprint_template.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/planning/layout/track_layout.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor {

using namespace Vantor::Analytics;

// Dereferences the instance unchecked, so player data must exist before a report is built.
static VNTPlayerData& Player() { return *VNTPlayerData::Instance(); }

// Empty when there is no current runner, so callers need no check of their own.
static std::vector<ItemPtr> WornGear() {
  const auto runner = Player().GetCurrentRunnerInfo();
  return runner ? GearSystem::GearHelper::GetAllEquippedGear(*runner) : std::vector<ItemPtr>();
}
// Lists IDs in brackets and quotes: gear a and b gives ["a","b"], and no gear gives [].
static std::string GearConfig() {
  std::vector<std::string> worn;
  for (const ItemPtr& gear : WornGear()) worn.push_back('"' + gear->Id() + '"');
  return "[" + Join(worn, ",") + "]";
}
// The readable counterpart of GearConfig, without brackets or quotes; LogDeathSummary sends this
// one, while the start of the run and the perk choice send IDs.
static std::string NamesOfGear() {
  std::vector<std::string> worn;
  for (const ItemPtr& gear : WornGear()) worn.push_back(gear->Name());
  return Join(worn, ", ");
}

// 0 stands for a current runner without a character instance.
static int CharacterLevel() {
  const auto runner = Characters::CharactersSystem::Instance().TryGetCharacterInstance(Player().CurrentRunnerId());
  return runner ? runner->Level() : 0;
}

using FTUE::FtueStepNames, FTUE::FtueStepSequenceIds;
static void Report(FtueStepNames step, FtueStepSequenceIds sequence) { FTUE::FTUENamedStep::SendEvent(step, sequence); }

// The third run on a player's first day is reported once.
static void CountRunOfFirstDay() {
  constexpr const char* Key = "RUNS_IN_FIRST_DAY";
  constexpr int Reported = -1;
  if (!Progression::DailyLoginStreak::IsFirstDay()) return;
  auto& records = *CustomMetaData::CustomMetaDataSystem::Instance();
  const int before = records.GetInt(Key);
  if (before == Reported) return;
  // The record holds the runs counted so far. Starting from 0, the first two runs store 1 and 2;
  // the third finds 2, sends the event and stores -1, at which later runs return early.
  if (before == 2) ThreeRunsFirstDayEvent().LogEvent();
  records.SetInt(Key, before == 2 ? Reported : before + 1);
}

void ReportsOfRun::RunsStartAnalyticsEvents() {
  // LogEndRunAnalytics subtracts this from the time at the end to get TimeInRun.
  Counts().TimeWhenRunStarts = Time::Now();
  std::vector<std::shared_ptr<Power>> powers;
  run_.ActivePawn()->ActivePowers()->GetAllActivePowers(powers);
  RunStartEvent event;
  event.RunId = Counts().RunID;
  event.Character = Player().CurrentRunnerId();
  if (const auto pet = Player().Backpack().GetEquippedPet()) event.Pet = pet->Data().Name;
  std::vector<std::string> perks;
  for (const auto& power : powers) {
    // Perks are told from other active powers by their row's name alone, so a perk whose row lacks
    // "Perk_" would be missing from StartingPerk.
    if (Contains(power->Row().Name, "Perk_")) perks.push_back(std::to_string(power->ID()));
  }
  event.StartingPerk = Join(perks, ",");
  event.Gear = GearConfig();
  event.LogEvent();
  CountRunOfFirstDay();
  // The count covers runs already finished, so 1 means that the second is starting.
  // ReportFirstEnds expects 2 at the end of that same run, which needs the count to be raised
  // before it is called.
  if (FinishedRuns() == 1) Report(FtueStepNames::StartSecondRun, FtueStepSequenceIds::SecondRunFTUESequence);
}

// ---- during the run ----

// Coins that the power pays; 0 if it pays none, or if the amount is only known during the run.
static int CoinsOf(int powerID) {
  // An ID without a row and a row without the coin effect both end in 0.
  const PowersTableEntry* const row = PowersTable::Find(powerID);
  const auto* const gives = row ? row->FindEffect<Powers::GiveCoinsEffect>() : nullptr;
  return gives ? gives->GetCoinsValue().value_or(0) : 0;
}

void ReportsOfRun::LogPickUp(const std::string& what, const std::string& value) const {
  RunPickUpEvent event;
  event.RunId = Counts().RunID;
  event.PickupType = what;
  event.PickupValue = value;
  // The last segment the player was on can be null; the raw pointer is handed on without a check
  // here.
  event.MapSegment = RunnerGameLifetime::GetSegmentNameFromTrackSegment(run_.GetLastTrackSegmentPlayerWasOn().Get());
  event.CharacterId = Player().CurrentRunnerId();
  // True for any positive percentage, whatever its size.
  event.IsBoosted = Player().Bonuses().CoinsIncreasePercentage > 0;
  event.LogEvent();
}

// The value is the coin amount as text, so a power that pays no coins is logged with "0".
void ReportsOfRun::LogGift(const PowerCollectedEventData& gift) const {
  LogPickUp(gift.CollectedPowerName, std::to_string(CoinsOf(gift.CollectedPowerID)));
}

// Keeps the order of the cards: perks 7 and 3 give "7,3".
static std::string IdsOf(const Perks::PerksDeck::Cards& cards) {
  std::vector<std::string> ids;
  for (const auto& card : cards) ids.push_back(std::to_string(card->PerkID));
  return Join(ids, ",");
}

void ReportsOfRun::LogPerkSelection(const PerkChoice::PerkSelection& selection) const {
  PerkSelectionEvent event;
  event.RunId = Counts().RunID;
  event.PerkChoiceInRun = selection.DealsInRun;
  // Taken from the variable's present value, not counted from selection.Offered.
  event.PerkCountOffered = ToInt32(VNVars::PerkCardsDrawn->Value());
  event.PerksOffered = IdsOf(selection.Offered);
  event.PerksChosen = IdsOf(selection.Chosen);
  event.Reroll = selection.Rerolled;
  event.ChooseAll = selection.PickedAll;
  event.PlayerLevel = Player().PlayerLevel;
  event.CharacterName = Player().CurrentRunnerId();
  event.CharacterLevel = CharacterLevel();
  event.GearConfig = GearConfig();
  event.LogEvent();
}

void ReportsOfRun::SendAppFocusEvent(bool focused) const {
  GameResumedEvent resumed;
  GameSuspendedEvent suspended;
  // Both events are built, but the reference picks the one that is filled and logged. The cast
  // gives both branches the same base type, so the event is bound and not copied.
  ApplicationFocusEvent& event = focused ? static_cast<ApplicationFocusEvent&>(resumed) : suspended;
  // Outside a run the ID keeps its default, as does Location when no view has the focus.
  if (run_.IsRunning()) event.RunId = Counts().RunID;
  const UI::ViewId view = Services().Resolve<UI::UIManager>().GetViewIdWithFocus();
  if (view != UI::ViewId::None) event.Location = NameOfEnum(view);
  event.LogEvent();
}

void ReportsOfRun::OnLessonStepComplete(const std::string& lesson, int step) {
  constexpr int Last = 13;
  if (lesson != "firstRunFTUE" || step != Last) return;
  TutorialCompleteEvent().LogEvent();
  // Kept for ReportFirstEnds, which leaves the tutorial's metres out of the distance.
  distanceRunDuringTutorial_ = run_.ActivePawn()->TotalDistanceRan();
}

// ---- the end ----

// Reports how far a new player has come in his first runs.
void ReportsOfRun::ReportFirstEnds() const {
  using enum FtueStepNames;
  constexpr float FarForTheFirstTime = 250;  // metres, without those of the tutorial
  if (GameState::Instance()->IsFirstRun) {
    // With 180 metres run by the end of the tutorial and 400 in all, 220 count and the 250 are not
    // reached. The two steps below are sent regardless of distance.
    const float metres = run_.ActivePawn()->TotalDistanceRan() - distanceRunDuringTutorial_;
    if (metres >= FarForTheFirstTime) Report(Reach250Meters, FtueStepSequenceIds::FirstRunFTUESequence);
    Report(DieInFirstRun, FtueStepSequenceIds::FirstRunFTUESequence);
    Report(FirstEndRunScreen, FtueStepSequenceIds::FirstRunFTUESequence);
  }
  if (FinishedRuns() == 2) Report(SecondEndRunScreen, FtueStepSequenceIds::SecondRunFTUESequence);
}

void ReportsOfRun::LogEndRunAnalytics(const std::string& reason) const {
  // A given reason wins; an empty one falls back to what last killed the runner.
  const std::string cause = reason.empty() ? run_.RunnerLastCauseOfDeath() : reason;
  // The summary is null before the first step, so this must not be called for a run that never
  // began.
  const RunSummaryData& summary = *run_.Summary();
  LogDeathSummary(cause, summary);
  ReportFirstEnds();

  RunEndEvent event;
  event.RunId = Counts().RunID;
  event.Reason = cause;
  event.CharacterName = Player().CurrentRunnerId();
  event.PlayerLevel = Player().PlayerLevel;
  if (const auto pet = Player().Backpack().GetEquippedPet()) {
    event.PetName = pet->Data().Name;
    event.PetRarity = NameOfEnum(pet->Rarity());
  }
  // Without an enemy manager the threat level is reported as 0.
  event.ThreatLevel = run_.EnemyManager() ? run_.EnemyManager()->DangerLevel() : 0;
  event.Score = summary.Score;
  event.CollectedCoins = summary.Coins;
  event.PerkCount = summary.PerkAmount;
  event.TotalEnemiesKilled = summary.EnemiesKilled;
  event.CollectedPetCoins = ToInt32(GameEventTallies::GetLifetimeValue(GameEvents::CollectPetFood));
  // Subtracted before the cast to float, so that a large clock value doesn't cost precision.
  event.TimeInRun = static_cast<float>(Time::Now() - Counts().TimeWhenRunStarts);
  event.TotalDistanceRan = run_.ActivePawn()->TotalDistanceRan();
  event.SaveMeCount = run_.ActivePawn()->TotalTimesRevived();
  event.LogEvent();
}

void ReportsOfRun::LogDeathSummary(const std::string& cause, const RunSummaryData& summary) const {
  DeathRunEndEvent event;
  event.RunId = Counts().RunID;
  event.DeathCause = cause;
  event.PerksCollected = summary.PerkAmount;
  event.CharacterLevel = CharacterLevel();
  event.GearConfig = NamesOfGear();
  event.PetChargeCount = GameEventTallies::GetLifetimeCount(GameEvents::PetMeterFilled);
  event.PetUsedCount = summary.PetActivates;
  if (const auto pet = Player().Backpack().GetEquippedPet()) {
    event.PetTraits = Join(pet->GetTraitNames(false), ",");
    event.PetPerk = Join(pet->GetPerkNames(false), ",");
  }
  const RunnerPawnExtension& runner = *run_.ActivePawn();
  const Ref<TrackSegment> segment = run_.GetLastTrackSegmentPlayerWasOn();
  event.DeathSegment = RunnerGameLifetime::GetSegmentNameFromTrackSegment(segment.Get());
  // Without a segment, distance and difficulty keep their defaults.
  if (segment) {
    const SceneObject& road = segment->Owner();
    // Projects the runner's offset onto the road's forward direction, which drops the sideways
    // part: 12.4 ahead and 3 to the side gives 12. Halves go to the even number, so 12.5 also
    // gives 12, and a runner behind the segment's origin gets a negative value.
    event.DeathSegmentDistance = ToInt32(RoundHalfToEven(Dot(runner.Position() - road.Position(), road.Forward())));
    const std::vector<Ref<Tag>> all = run_.NembraConfigurationAsset()->AllDifficulties();  // the easiest first
    // Takes the first match, so a segment tagged with several difficulties is reported under the
    // easiest; one with none leaves the field unset.
    const auto first = std::ranges::find_if(all, [&](const Ref<Tag>& difficulty) {
      return segment->Blueprint->Template->Experience().TagsContains(difficulty);
    });
    if (first != all.end()) event.DeathSegmentDifficulty = "Difficulty_" + (*first)->Name();
  }
  // Kicks and shoulder attacks are passed as one sum, pet hits separately.
  event.CombatStats =
      Counts().CombatStats(runner.AmountOfKickAttacks() + runner.AmountOfShoulderAttacks, runner.PetBulletHitCount);
  event.HeartLossEvents = Join(runner.DamageSourceOfHeartLoss(), ",");
  event.LogEvent();
}

void ReportsOfRun::HandleCombatRunEndEvent() const {
  CombatRunEndEvent event;
  event.RunId = Counts().RunID;
  event.PoisonGruntEncounterCount = Counts().PoisonGruntCounts().Spawned;
  event.PoisonGruntKilledCount = Counts().PoisonGruntCounts().Killed;
  event.GruntEncounterCount = Counts().EnemyCounts().Spawned;
  event.GruntKilledCount = Counts().EnemiesKilled();
  event.AttackPetKilled = Counts().EnemiesKilledByPets();
  // Kicks alone, without the shoulder attacks that LogDeathSummary adds, so the two figures can
  // differ for the same run.
  event.AttackKickCount = run_.ActivePawn()->AmountOfKickAttacks();
  event.AttackPetCount = run_.ActivePawn()->PetBulletHitCount;
  event.LogEvent();
}

// Carries just the run's ID and the player's level.
void ReportsOfRun::HandleHazardRundEndEvent() const {
  HazardRunEndEvent event;
  event.RunId = Counts().RunID;
  event.PlayerLevel = Player().PlayerLevel;
  event.LogEvent();
}

}  // namespace Vantor
