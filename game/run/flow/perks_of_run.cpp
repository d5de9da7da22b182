#include "game/run/flow/perks_of_run.h"

#include "engine/loop/time.h"
#include "framework/files/player_prefs_plus.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/records/save_data.h"
#include "game/perks/choice/perk_choice_moment_conductor.h"
#include "game/perks/choice/perk_choice_ui_controller.h"
#include "game/perks/perk_ui_cache.h"
#include "game/perks/perks_meta_manager.h"
#include "game/platform/developer.h"

namespace Vantor {

PerksOfRun::PerksOfRun() : deck_(std::make_shared<Perks::PerksDeck>()) {}

void PerksOfRun::Describe(TypeBuilder<PerksOfRun>& type) {
  type.Field("PerksPrefab", &PerksOfRun::PerksPrefab_).Field("FirstCards", &PerksOfRun::FirstCards_);
}

static constexpr const char* HasChosenPerk = "HasChosenPerk";  // key in PlayerPrefsPlus

// If the backend does not answer in time, the run only has the runner's own perks.
static Routine WaitAWhileFor(Task<> update) {
  constexpr double Patience = 2;  // seconds
  for (const double start = Time::Real(); !update.Done() && Time::Real() - start < Patience;) co_await NextFrame();
}

Routine PerksOfRun::Prepare(SceneObject& run) {
  moments_ = Instantiate(*PerksPrefab_, &run).Find<PerkChoice::PerkChoiceMomentConductor>();
  moments_->PerksSelected.Add([](const auto&) { PlayerPrefsPlus::TrySetString(HasChosenPerk, "1"); });
  moments_->PreloadPerkChoice();
  return WaitAWhileFor(Perks::PerksMetaManager::Instance().UpdateAvailablePerks());
}

void PerksOfRun::Deal() {
  deck_ = std::make_shared<Perks::PerksDeck>();  // stays empty if the cards cannot be dealt
  std::vector<int>& next = PerkChoice::PerkChoiceMomentConductor::OverrideNextPerkChoiceCards;
  if (next.empty() && !PlayerPrefsPlus::HasKey(HasChosenPerk)) next = FirstCards_;
  auto& perks = Perks::PerksMetaManager::Instance();
  // The player may have won some in the hub. Else nothing is loaded, so that a developer's choice of perks holds.
  if (!perks.KnowsOwnedPerks()) perks.UpdateAvailablePerks();
  const auto pet = VNTPlayerData::Instance()->Backpack().GetEquippedPet();
  *deck_ = perks.CreateRuntimeDeck(pet ? pet->Item() : nullptr);
  Perks::PerkUICache::ResetSingleton();
  Perks::PerkUICache::Instance().LoadAll(*deck_);
}

// ---- choosing ----

static bool DevelopersWantNone() {
  auto* const saves = ServiceLocator::Find<ISaveDataStorage<SaveSystem::SaveData>>();
  return IsDeveloper() && saves && saves->Data()->DebugMenuStateData.PerkChoiceMomentsDisabled;
}

bool PerksOfRun::Offer(bool drawn) {
  if (DevelopersWantNone()) return true;
  if (drawn) return moments_->ShowRandomlyChosenPerk();
  moments_->TriggerPerkChoice();
  return false;
}

void PerksOfRun::End() {
  if (moments_) moments_->Cleanup();
}

}  // namespace Vantor
