/*
 * Gives an egg on the road its table and its look once the runner is near. OnUpdate starts a
 * single roll, which waits for the table and then for the prefab that replaces the placeholder.
 * Both waits can outlast the pickup's use, so their results are checked against the state that
 * OnDisable resets.
 */
#include "game/pets/pet_egg_pickup.h"

#include "engine/log/log.h"
#include "engine/scenes/scenes.h"
#include "game/pets/powers/pet_effects.h"
#include "game/powers/power.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/gifts/power_pickup.h"

namespace Vantor::Pets {

void PetEggPickup::OnUpdate() {
  constexpr float Near = 70;  // metres
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();  // tools show roads without one
  if (hasRolled_ || !runner || Distance(runner->Position(), Owner().Position()) > Near) return;
  // Set before the roll, so that later frames don't start another while this one waits. A failed
  // roll is not repeated until OnDisable clears the flag.
  hasRolled_ = true;
  RollForEggType();
}

PetEggPickup* PetEggPickup::TouchedBy(const SceneObject& runner) {
  constexpr float Reach = 5;  // metres; eggs are always placed farther apart
  for (PetEggPickup* const egg : scenes->FindAll<PetEggPickup>()) {
    if (!egg->isTaken_ && Distance(egg->Owner().Position(), runner.Position()) < Reach) return egg;
  }
  return nullptr;
}

Task<> PetEggPickup::RollForEggType() {
  const Ref<PetEggPickup> self = this;  // the pickup may be back in its pool when the tables have loaded
  const auto* const gift = Owner().FindInParents<PowerPickup>();
  const std::shared_ptr<Power> power = gift ? gift->GetPower() : nullptr;
  const auto* const effect = power ? power->Row().FindEffect<PetEggEffect>() : nullptr;
  if (!effect) {
    LogError("[EggPickup] Failed to find a reference to the linked Egg Power Effect");
    co_return;
  }
  PetEggDropTableCollection::Table table = co_await effect->DecideTableToUse();
  // hasRolled_ is false here if OnDisable ran during the wait and no new roll has begun.
  if (!self || !hasRolled_) co_return;
  table_ = std::move(table);
  if (!table_) {
    LogError("PetEggPickup: Failed to find an egg that met all criteria");
    co_return;
  }
  // Holding the table in the callback keeps it alive, so no later table can have the same address
  // and pass the comparison by chance.
  table_->GetEggAsset([self, table = table_](SceneObject& look) {
    if (!self || self->table_ != table || self->EggVisual_) return;
    self->EggVisual_ = &Instantiate(look, &self->Owner());
    self->PlaceholderObject_->SetActive(false);
  });
}

void PetEggPickup::OnDisable() {
  Destroy(EggVisual_);
  EggVisual_ = nullptr;
  if (PlaceholderObject_) PlaceholderObject_->SetActive(true);  // null if the placeholder was destroyed first
  // This also makes a look that is still loading fail its check against table_.
  table_ = nullptr;
  hasRolled_ = isTaken_ = false;
}

}  // namespace Vantor::Pets
