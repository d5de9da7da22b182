#pragma once
#include "game/guards/moves/road_probe.h"
#include "game/guards/shots/enemy_projectile.h"

namespace Vantor::Enemies {

// Rolls along the road until a wall or the end of its lane. Its object is in its middle.
class BarrelEnemyProjectile final : public EnemyProjectile {
 public:
  static void Describe(TypeBuilder<BarrelEnemyProjectile>& type);
  BarrelEnemyProjectile();
  void OnEnable() override { mover_.Land(); }

 private:
  void Move(float seconds) override;

  Ref<SceneObject> Rolls_;  // what turns; may be null
  RoadMover mover_;
};

}  // namespace Vantor::Enemies
