/*
 * Gathers figures from the runner, the summary, the account and the road and sends them as
 * analytics events. The start stores its time in analytics_ and the end subtracts it, so
 * RunsStartAnalyticsEvents has to come before LogEndRunAnalytics. At the end the death summary
 * goes out first, then the steps of a new player, then the end of the run. The start, pick-up,
 * perk, death and end events carry the same RunID, which ties them together. Where the player, the
 * runner or the guards are absent, the fields concerned keep their defaults or get 0.
 */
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
#include "game/analytics/run_events.h"
#include "game/characters/characters_system.h"
#include "game/game_events.h"
#include "game/gear/gear_helper.h"
#include "game/guards/enemy_director.h"
#include "game/perks/choice/perk_choice_ui_controller.h"
#include "game/powers/powers_table.h"
#include "game/run/flow/runner_game_lifetime.h"
#include "game/runner/events/power_collected_event_data.h"
#include "game/runner/powers/coin_effects.h"
#include "game/runner/run/game_lifetime_analytics.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_blueprint_template.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/planning/layout/track_layout.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

// What is counted of a run.
namespace Vantor {

using namespace Vantor::Analytics;

// Gives "Unknown" without a segment or blueprint. The prefix is removed only at the beginning of
// the name, and before the cut, so it does not use up any of the 100 characters.
std::string RunnerGameLifetime::GetSegmentNameFromTrackSegment(const TrackSegment* segment) {
  constexpr std::string_view Prefix = TrackBlueprintTemplate::NamePrefix;
  if (!segment || !segment->Blueprint) return "Unknown";
  std::string name = segment->Blueprint->Template->Name();
  if (name.starts_with(Prefix)) name.erase(0, Prefix.size());
  return name.substr(0, 100);
}

// Without a player or a current runner the list is empty, which GearConfig turns into "[]" and
// NamesOfGear into an empty string.
static std::vector<ItemPtr> WornGear() {
  VNTPlayerData* const player = VNTPlayerData::Instance();
  const auto runner = player ? player->GetCurrentRunnerInfo() : std::nullopt;
  return runner ? GearSystem::GearHelper::GetAllEquippedGear(*runner) : std::vector<ItemPtr>();
}
// Ids in quotes within brackets: two pieces with the ids a and b give ["a","b"]. The start of the
// run and the perk selection send this form.
static std::string GearConfig() {
  std::vector<std::string> worn;
  for (const ItemPtr& gear : WornGear()) worn.push_back('"' + gear->Id() + '"');
  return "[" + Join(worn, ",") + "]";
}
// Plain names for the death summary, separated by a comma and a space.
static std::string NamesOfGear() {
  std::vector<std::string> worn;
  for (const ItemPtr& gear : WornGear()) worn.push_back(gear->Name());
  return Join(worn, ", ");
}

// 0 stands for no player or no instance of the current character.
static int CharacterLevel() {
  const auto* const player = VNTPlayerData::Instance();
  if (!player) return 0;
  const auto runner = Characters::CharactersSystem::Instance().TryGetCharacterInstance(player->CurrentRunnerId());
  return runner ? runner->Level() : 0;
}

using FTUE::FtueStepNames, FTUE::FtueStepSequenceIds;
static void Report(FtueStepNames step, FtueStepSequenceIds sequence) { FTUE::FTUENamedStep::SendEvent(step, sequence); }

// The third run on a player's first day is told of, once.
static void CountRunOfFirstDay() {
  constexpr const char* Key = "RUNS_IN_FIRST_DAY";
  constexpr int Told = -1;
  auto* const records = CustomMetaData::CustomMetaDataSystem::Instance();
  if (!records || !Progression::DailyLoginStreak::IsFirstDay()) return;
  const int before = records->GetInt(Key);
  if (before == Told) return;
  // The record goes 0, 1, 2 over the first two starts. The third start finds 2, sends the event
  // and stores -1, at which later starts return early.
  if (before == 2) ThreeRunsFirstDayEvent().LogEvent();
  records->SetInt(Key, before == 2 ? Told : before + 1);
}

void RunnerGameLifetime::RunsStartAnalyticsEvents() {
  // LogEndRunAnalytics measures the length of the run from this moment.
  analytics_->TimeWhenRunStarts = Time::Now();
  std::vector<std::shared_ptr<Power>> powers;
  runner_->ActivePowers()->GetAllActivePowers(powers);
  RunStartEvent event;
  event.RunId = analytics_->RunID;
  if (const auto* const player = VNTPlayerData::Instance()) {
    event.Character = player->CurrentRunnerId();
    if (const auto pet = player->Backpack().GetEquippedPet()) event.Pet = pet->Data().Name;
  }
  for (const auto& power : powers) {
    // Keeps only powers whose row name contains "Perk_", at whatever position. Their ids are
    // joined by commas, so 12 and 7 become "12,7".
    if (power->Row().Name.find("Perk_") == std::string::npos) continue;
    event.StartingPerk += (event.StartingPerk.empty() ? "" : ",") + std::to_string(power->ID());
  }
  event.Gear = GearConfig();
  event.LogEvent();
  CountRunOfFirstDay();
  // One finished run at the start means that the second is beginning.
  if (FinishedRuns() == 1) Report(FtueStepNames::StartSecondRun, FtueStepSequenceIds::SecondRunFTUESequence);
}

void RunnerGameLifetime::OnFTUEStepComplete(const std::string& lesson, int step) {
  constexpr int Last = 13;
  if (lesson != "firstRunFTUE" || step != Last) return;
  TutorialCompleteEvent().LogEvent();
  // Kept for ReportFirstEnds, which takes the metres of the lesson off the total. Without a runner
  // nothing is taken off.
  distanceRunDuringTutorial_ = runner_ ? runner_->TotalDistanceRan() : 0;
}

// How far a new player has come.
void RunnerGameLifetime::ReportFirstEnds() const {
  using enum FtueStepNames;
  constexpr float FarForTheFirstTime = 250;  // metres, without those of the lesson
  if (GameState_->IsFirstRun) {
    // With 180 metres run in the lesson, the total must reach 430 for this step. Without a runner
    // the step is left out, but the two below are still reported.
    const bool hasComeFar = runner_ && runner_->TotalDistanceRan() - distanceRunDuringTutorial_ >= FarForTheFirstTime;
    if (hasComeFar) Report(Reach250Meters, FtueStepSequenceIds::FirstRunFTUESequence);
    Report(DieInFirstRun, FtueStepSequenceIds::FirstRunFTUESequence);
    Report(FirstEndRunScreen, FtueStepSequenceIds::FirstRunFTUESequence);
  }
  // Expects the run that has just ended to be counted already: the second run starts at 1 and ends
  // at 2.
  if (FinishedRuns() == 2) Report(SecondEndRunScreen, FtueStepSequenceIds::SecondRunFTUESequence);
}

// Without a reason, what ended the run is the reason.
void RunnerGameLifetime::LogEndRunAnalytics(const std::string& reason) {
  const std::string& cause = reason.empty() ? GameState_->LastCauseOfDeath : reason;
  // Sends the death event and the first-time steps before the event of the end is even filled.
  LogDeathSummary(cause);

  RunEndEvent event;
  event.RunId = analytics_->RunID;
  event.Reason = cause;
  if (const auto* const player = VNTPlayerData::Instance()) {
    event.CharacterName = player->CurrentRunnerId();
    event.PlayerLevel = player->PlayerLevel;
    if (const auto pet = player->Backpack().GetEquippedPet()) {
      event.PetName = pet->Data().Name;
      event.PetRarity = NameOfEnum(pet->Rarity());
    }
  }
  // A run without guards reports 0, the same as a run whose danger level is 0.
  event.ThreatLevel = road_.Guards() ? road_.Guards()->DangerLevel() : 0;
  event.Score = summary_->Score;
  event.CollectedCoins = summary_->Coins;
  event.PerkCount = summary_->PerkAmount;
  event.TotalEnemiesKilled = summary_->EnemiesKilled;
  event.CollectedPetCoins = ToInt32(GameEventTallies::GetLifetimeValue(GameEvents::CollectPetFood));
  // Subtracted before the cast, so that only the difference is narrowed to float and not the two
  // clock readings.
  event.TimeInRun = static_cast<float>(Time::Now() - analytics_->TimeWhenRunStarts);
  if (runner_) {
    event.TotalDistanceRan = runner_->TotalDistanceRan();
    event.SaveMeCount = runner_->TotalTimesRevived();
  }
  event.LogEvent();
}

void RunnerGameLifetime::LogDeathSummary(const std::string& cause) {
  DeathRunEndEvent event;
  event.RunId = analytics_->RunID;
  event.DeathCause = cause;
  event.PerksCollected = summary_->PerkAmount;
  event.CharacterLevel = CharacterLevel();
  event.GearConfig = NamesOfGear();
  event.PetChargeCount = GameEventTallies::GetLifetimeCount(GameEvents::PetMeterFilled);
  event.PetUsedCount = summary_->PetActivates;
  const auto* const player = VNTPlayerData::Instance();
  if (const auto pet = player ? player->Backpack().GetEquippedPet() : nullptr) {
    event.PetTraits = Join(pet->GetTraitNames(false), ",");
    event.PetPerk = Join(pet->GetPerkNames(false), ",");
  }
  // The last stretch touched, not necessarily the one below the runner now, since he may have died
  // in the air.
  const Ref<TrackSegment> segment = road_.LastStretch();
  event.DeathSegment = GetSegmentNameFromTrackSegment(segment.Get());
  if (segment && runner_) {
    const SceneObject& road = segment->Owner();
    // The dot product keeps only the distance along the road's direction, from the segment's
    // position; offsets to the side drop out. It is negative behind that position. Halves round to
    // the even number: 12.5 gives 12 and 13.5 gives 14.
    event.DeathSegmentDistance = ToInt32(RoundHalfToEven(Dot(runner_->Position() - road.Position(), road.Forward())));
    // The loop does not stop at a match, so of several matching tags the last in the list is
    // reported. Without a match the field keeps its default.
    for (const Ref<Tag>& difficulty : road_.Orchestrator()->AllDifficulties()) {
      if (segment->Blueprint->Template->Experience().TagsContains(difficulty))
        event.DeathSegmentDifficulty = difficulty->Name();
    }
  }
  if (runner_) {
    // Kicks and shoulder attacks are passed as one sum; hits of the pet's bullets stay separate.
    event.CombatStats = analytics_->CombatStats(runner_->AmountOfKickAttacks() + runner_->AmountOfShoulderAttacks,
                                                runner_->PetBulletHitCount);
    // Each entry is appended as it comes, so a source that took two hearts and is listed twice
    // also appears twice.
    for (const std::string& source : runner_->DamageSourceOfHeartLoss()) {
      event.HeartLossEvents += (event.HeartLossEvents.empty() ? "" : ",") + source;
    }
  }
  event.LogEvent();
  ReportFirstEnds();
}

// The coins that a power gives; 0 when it gives none, or when only the run can tell.
static int CoinsOf(int powerID) {
  const PowersTable* const table = PowersTable::Current();
  const PowersTableEntry* const row = table ? table->GetEntryByID(powerID) : nullptr;
  const auto* const gives = row ? row->FindEffect<Powers::GiveCoinsEffect>() : nullptr;
  return gives ? gives->GetCoinsValue().value_or(0) : 0;
}

void RunnerGameLifetime::LogPickUp(const std::string& what, const std::string& value) const {
  Analytics::RunPickUpEvent event;
  event.RunId = analytics_->RunID;
  event.PickupType = what;
  event.PickupValue = value;
  // "Unknown" until the runner has touched his first stretch.
  event.MapSegment = GetSegmentNameFromTrackSegment(road_.LastStretch().Get());
  if (const VNTPlayerData* const player = VNTPlayerData::Instance()) {
    event.CharacterId = player->CurrentRunnerId();
    // Tells whether the account has a bonus on coins at all, whatever was picked up.
    event.IsBoosted = player->Bonuses().CoinsIncreasePercentage > 0;
  }
  event.LogEvent();
}

void RunnerGameLifetime::HandleGiftTaken(const IGameEventData* data) {
  // The cast gives null for null and for data of another type, and then nothing is sent.
  const auto* const gift = dynamic_cast<const PowerCollectedEventData*>(data);
  if (gift) LogPickUp(gift->PowerName, std::to_string(CoinsOf(gift->PowerID)));
}

// Keeps the order of the cards: perks 4 and 9 give "4,9", and no cards give an empty string.
static std::string IdsOf(const Perks::PerksDeck::Cards& cards) {
  std::vector<std::string> ids;
  for (const auto& card : cards) ids.push_back(std::to_string(card->PerkID));
  return Join(ids, ",");
}

void RunnerGameLifetime::LogPerkSelection(const PerkChoice::PerkSelection& selection) {
  PerkSelectionEvent event;
  event.RunId = analytics_->RunID;
  event.PerkChoiceInRun = selection.DealsInRun;
  // Counts the cards on offer, not those chosen; the chosen ones appear only as ids.
  event.PerkCountOffered = static_cast<int>(selection.Offered.size());
  event.PerksOffered = IdsOf(selection.Offered);
  event.PerksChosen = IdsOf(selection.Chosen);
  event.Reroll = selection.Rerolled;
  event.ChooseAll = selection.PickedAll;
  if (const VNTPlayerData* const player = VNTPlayerData::Instance()) {
    event.PlayerLevel = player->PlayerLevel;
    event.CharacterName = player->CurrentRunnerId();
  }
  event.CharacterLevel = CharacterLevel();
  event.GearConfig = GearConfig();
  event.LogEvent();
}

void RunnerGameLifetime::SendAppFocusEvent(ApplicationFocusEvent& event) const {
  // The caller makes the event and this method completes it. Outside a run the id is left as it
  // came, so that a change of focus there is not booked to a run.
  if (IsRunning()) event.RunId = analytics_->RunID;
  if (views_) event.Location = NameOfEnum(views_->GetViewIdWithFocus());
  event.LogEvent();
}

}  // namespace Vantor
