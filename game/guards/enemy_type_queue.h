#pragma once
#include <utility>
#include <vector>

#include "game/guards/enemy_config.h"

namespace Vantor::Enemies {

// Returns kinds of guards in turn, starting with the second one.
class EnemyTypeQueue {
 public:
  void Use(std::vector<Ref<EnemyConfig>> order) { orderedEnemies_ = std::move(order); }
  Ref<EnemyConfig> GetNext() {  // null if the queue is empty
    if (orderedEnemies_.empty()) return nullptr;
    cursor_ = (cursor_ + 1) % orderedEnemies_.size();
    return orderedEnemies_[cursor_];
  }

 private:
  std::vector<Ref<EnemyConfig>> orderedEnemies_;
  std::size_t cursor_ = 0;
};

}  // namespace Vantor::Enemies
