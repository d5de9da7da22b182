#pragma once
#include "game/guards/enemy_brain.h"

namespace Vantor::Enemies {

// Decides which class of brain a kind of guard has: see EnemyConfig.
class EnemyBrainAsset : public DataAsset {
 public:
  // Called each time a guard comes into play. Adds the brain to the guard's object, unless it has one of this class.
  virtual EnemyBrain& GetBrain(SceneObject& guard) const = 0;
};

class DefaultEnemyBrainAsset final : public EnemyBrainAsset {
 public:
  static void Describe(TypeBuilder<DefaultEnemyBrainAsset>&) {}
  EnemyBrain& GetBrain(SceneObject& guard) const override { return EnemyBrain::Of(guard); }
};

}  // namespace Vantor::Enemies
