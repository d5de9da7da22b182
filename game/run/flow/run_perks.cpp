/*
 * Readies the gifts and perks of a run and logs what the runner picks up. CreateGifts registers
 * the spawner as a service and listens for gifts taken; PreparePerks loads the perk choice, and
 * DealPerks builds the deck from what the player owns and wears. ShowPerkChoice needs perkChoice_,
 * so PreparePerks has to come before it. The setting HasChosenPerk links the two preparations: the
 * first choice writes it, and DealPerks gives the fixed first cards only while it is missing.
 */
#include <algorithm>

#include "engine/loop/time.h"
#include "engine/text/text.h"
#include "framework/events/game_event_system.h"
#include "framework/files/player_prefs_plus.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/records/save_data.h"
#include "game/analytics/run_events.h"
#include "game/gear/gear_helper.h"
#include "game/perks/choice/perk_choice_moment_conductor.h"
#include "game/perks/choice/perk_choice_ui_controller.h"
#include "game/perks/perk_prerequisites.h"
#include "game/perks/perk_ui_cache.h"
#include "game/perks/perks_meta_manager.h"
#include "game/platform/developer.h"
#include "game/powers/powers_table.h"
#include "game/run/flow/runner_game_lifetime.h"
#include "game/runner/events/power_collected_event_data.h"
#include "game/runner/powers/coin_effects.h"
#include "game/runner/run/game_lifetime_analytics.h"
#include "game/track/gifts/power_pickup_spawner.h"

// What helps the runner: gifts on the road, and the perks that coins bring.
namespace Vantor {

// The spawner is filled before it is registered, so nobody can resolve an empty one. OnDestroy
// unregisters it again. Without a powers table only the preloading of the effects is left out.
void RunnerGameLifetime::CreateGifts() {
  const auto gifts = std::make_shared<PowerPickupSpawner>(*PowerPickupSpawnerSettings_);
  gifts->Preallocate();
  Services().Register(gifts);
  GameEventSystem::ListenFor(GameEvents::CollectPowerUp, this, &RunnerGameLifetime::HandleGiftTaken);
  const PowersTable* const table = PowersTable::Current();
  if (table && table->VFX) table->VFX->PreloadAllPowersFXAsync();
}

// The coins that a power gives; 0 when it gives none, or when only the run can tell.
static int CoinsOf(int powerID) {
  // Each step passes a null on to the next, so an unknown power, a missing table and a power
  // without a coin effect all end at 0.
  const PowersTable* const table = PowersTable::Current();
  const PowersTableEntry* const row = table ? table->GetEntryByID(powerID) : nullptr;
  const auto* const gives = row ? row->FindEffect<Powers::GiveCoinsEffect>() : nullptr;
  return gives ? gives->GetCoinsValue().value_or(0) : 0;
}

// Without player data the event is still sent, just without character and boost. The segment is
// the last stretch the road knows, or "Unknown" when there is none.
void RunnerGameLifetime::LogPickUp(const std::string& what, const std::string& value) const {
  Analytics::RunPickUpEvent event;
  event.RunId = analytics_->RunID;
  event.PickupType = what;
  event.PickupValue = value;
  event.MapSegment = GetSegmentNameFromTrackSegment(road_.LastStretch().Get());
  if (const VNTPlayerData* const player = VNTPlayerData::Instance()) {
    event.CharacterId = player->CurrentRunnerId();
    // Any increase above zero counts: 0 is not boosted, 5 is.
    event.IsBoosted = player->Bonuses().CoinsIncreasePercentage > 0;
  }
  event.LogEvent();
}

// Event data of another type makes the cast null, and then nothing is logged.
void RunnerGameLifetime::HandleGiftTaken(const IGameEventData* data) {
  const auto* const gift = dynamic_cast<const PowerCollectedEventData*>(data);
  if (gift) LogPickUp(gift->PowerName, std::to_string(CoinsOf(gift->PowerID)));
}

static constexpr const char* HasChosenPerk = "HasChosenPerk";  // a setting

// A coroutine: it ends when the perks are up to date or the patience is used up, so a slow answer
// cannot hold up the run for long.
Routine RunnerGameLifetime::PreparePerks() {
  perkChoice_ = Instantiate(*PerksPrefab_, &Owner()).Find<PerkChoice::PerkChoiceMomentConductor>();
  perkChoice_->PerksSelected.Add(this, &RunnerGameLifetime::LogPerkSelection);
  // DealPerks asks only whether the key exists; the value "1" has no meaning of its own.
  perkChoice_->PerksSelected.Add(this, [](const auto&) { PlayerPrefsPlus::TrySetString(HasChosenPerk, "1"); });
  perkChoice_->PreloadPerkChoice();
  constexpr double Patience = 2;  // seconds; then the runner's own perks have to do
  const Task<> update = Perks::PerksMetaManager::Instance().UpdateAvailablePerks();
  // Real time, so a changed time scale does not stretch the wait. Begun at 10.0, it gives up at
  // the first frame from 12.0 on; a finished update costs no frame at all.
  for (const double start = Time::Real(); !update.Done() && Time::Real() - start < Patience;) co_await NextFrame();
}

// ---- what the player brings ----

static const VNTBackpack* Backpack() {
  const VNTPlayerData* const player = VNTPlayerData::Instance();
  return player ? &player->Backpack() : nullptr;
}

// By the number of its family, as perks name it.
static bool IsGearEquipped(int gearID) {
  // Compares families, not single items, so whichever item of the family the runner wears will do.
  // Without a player or a current runner the answer is false.
  VNTPlayerData* const player = VNTPlayerData::Instance();
  const auto runner = player ? player->GetCurrentRunnerInfo() : std::nullopt;
  return runner && std::ranges::any_of(GearSystem::GearHelper::GetAllEquippedGear(*runner), [=](const ItemPtr& gear) {
           const auto* const family = player->Backpack().GearFamilies().FindByItemId(gear->Id());
           return family && family->ID == gearID;
         });
}
// Only one that runs along: no other gets ready.
static bool HasAnyPet() {
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  return run && run->ActivePet();
}

void RunnerGameLifetime::DealPerks() {
  std::vector<int>& next = PerkChoice::PerkChoiceMomentConductor::OverrideNextPerkChoiceCards;
  // Cards that are already waiting as an override come first. The fixed ones are for a player who
  // has never chosen a perk.
  if (next.empty() && !PlayerPrefsPlus::HasKey(HasChosenPerk)) next = FirstCards_;
  // Both questions are set before the deck is created, so that a condition checked meanwhile can
  // already ask them.
  Perks::PerkPrerequisites::IsGearEquipped = IsGearEquipped;
  Perks::PerkPrerequisites::HasAnyPet = HasAnyPet;
  Perks::PerksMetaManager::Instance().UpdateAvailablePerks();  // some may have come in the hub: they are known by now
  const auto pet = Backpack() ? Backpack()->GetEquippedPet() : nullptr;
  perksDeck_ = std::make_shared<Perks::PerksDeck>(
      Perks::PerksMetaManager::Instance().CreateRuntimeDeck(pet ? pet->Item() : nullptr));
  Perks::PerkUICache::Instance().LoadAll(*perksDeck_);
}

// ---- choosing ----

static bool DevelopersWantNone() {
  // The save storage is looked up with Find because it may be absent; then the choice is shown as
  // usual.
  auto* const saves = ServiceLocator::Find<ISaveDataStorage<SaveSystem::SaveData>>();
  return IsDeveloper() && saves && saves->Data()->DebugMenuStateData.PerkChoiceMomentsDisabled;
}

// The pick-up is logged first, so it counts even when no choice follows. With NoPerkChoicesMode a
// random perk is shown instead, and the moment is closed here only if that call returns true;
// after TriggerPerkChoice it stays open.
void RunnerGameLifetime::ShowPerkChoice() {
  LogPickUp("Relic", "");
  if (DevelopersWantNone()) return PerkChoiceMomentOver();
  if (!NoPerkChoicesMode) {
    perkChoice_->TriggerPerkChoice();
  } else if (perkChoice_->ShowRandomlyChosenPerk()) {
    PerkChoiceMomentOver();
  }
}

}  // namespace Vantor
