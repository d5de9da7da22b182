#include "game/enemies/enemy_gameplay_manager.h"

#include "engine/text/numbers.h"

namespace Vantor::Enemies {

void EnemyGameplayManager::SetDangerLevelTo(int newLevel) {
  if (instance_) instance_->SetDangerLevel(newLevel);
}

// A raise by nothing would still make the Gharrow hunt for his full time again.
void EnemyGameplayManager::RaiseDangerLevel(float increase) {
  const int levels = RoundToInt(increase);
  if (instance_ && levels != 0) instance_->SetDangerLevel(instance_->DangerLevel() + levels);
}

}  // namespace Vantor::Enemies
