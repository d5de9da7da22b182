/*
 * Passes changes of the danger level on to the current manager and ignores them while there is
 * none.
 */
#include "game/enemies/enemy_gameplay_manager.h"

#include "engine/text/numbers.h"

namespace Vantor::Enemies {

void EnemyGameplayManager::SetDangerLevelTo(int newLevel) {
  if (instance_) instance_->SetDangerLevel(newLevel);
}

void EnemyGameplayManager::RaiseDangerLevel(float increase) {
  // Rounded before it is added, so an increase of 0.4 adds 0.
  if (instance_) instance_->SetDangerLevel(instance_->DangerLevel() + RoundToInt(increase));
}

}  // namespace Vantor::Enemies
