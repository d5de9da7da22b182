/*
 * Fills in the events for damage to guards and for their defeat. Each total is the lifetime tally
 * so far plus this event, so the data must be created before the event is tallied.
 */
#include "game/guards/enemy_events.h"

#include "framework/events/game_event_tallies.h"
#include "framework/objects/service_locator.h"
#include "game/game_events.h"
#include "game/runner/spawning/i_chosen_runner.h"

namespace Vantor::Enemies {

// The amount is read from DamageInstance, which is declared before total_, because the parameter
// has been moved from.
EnemyDamagedEventData::EnemyDamagedEventData(Ref<const EnemyConfig> enemyType, Damage damage)
    : EnemyType(enemyType),
      DamageInstance(std::move(damage)),
      total_(GameEventTallies::GetLifetimeValue(GameEvents::EnemyDamaged) + DamageInstance.ModifiedValue) {}
int EnemyDamagedEventData::EventID() const { return GameEvents::EnemyDamaged; }

EnemyKilledEventData::EnemyKilledEventData(int eventId, Ref<const EnemyConfig> enemyType, Damage damage)
    : EnemyType(enemyType),
      DamageInstance(std::move(damage)),
      id_(eventId),
      total_(GameEventTallies::GetLifetimeCount(eventId) + 1) {
  const auto* const chosen = ByPet() ? ServiceLocator::Find<IChosenRunner>() : nullptr;
  if (chosen) PetID = chosen->PetKind();
}

}  // namespace Vantor::Enemies
