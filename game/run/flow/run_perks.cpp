#include "engine/data/assets.h"
#include "engine/loop/time.h"
#include "framework/objects/service_locator.h"
#include "game/perks/choice/perk_choice_moment_conductor.h"
#include "game/perks/perks_meta_manager.h"
#include "game/powers/powers_table.h"
#include "game/run/flow/runner_game_lifetime.h"
#include "game/track/gifts/power_pickup_spawner.h"

// What helps the runner: gifts on the road, and the perks that coins bring.
namespace Vantor {

void RunnerGameLifetime::CreateGifts() {
  const auto gifts = std::make_shared<PowerPickupSpawner>(*PowerPickupSpawnerSettings_);
  gifts->Preallocate();
  ServiceLocator::Current().Register(gifts);
  const PowersTable* const table = PowersTable::Current();
  if (!table || !table->VFX) return;
  table->VFX->SetSingleton();
  table->VFX->PreloadAllPowersFXAsync();
}

Routine RunnerGameLifetime::PreparePerks() {
  perkChoice_ = Instantiate(*PerksPrefab_, &Owner()).Find<PerkChoice::PerkChoiceMomentConductor>();
  perkChoice_->PreloadPerkChoice();
  constexpr double patience = 2;  // seconds; then the runner's own perks have to do
  const Task<> update = Perks::PerksMetaManager::Instance().UpdateAvailablePerks();
  for (const double start = Time::Real(); !update.Done() && Time::Real() - start < patience;) co_await NextFrame();
}

void RunnerGameLifetime::DealPerks() {
  perksDeck_ = std::make_shared<Perks::PerksDeck>(Perks::PerksMetaManager::Instance().CreateRuntimeDeck(nullptr));
}

void RunnerGameLifetime::ShowPerkChoice() {
  if (!NoPerkChoicesMode) {
    perkChoice_->TriggerPerkChoice();
  } else if (perkChoice_->ShowRandomlyChosenPerk()) {
    PerkChoiceMomentOver();
  }
}

}  // namespace Vantor
