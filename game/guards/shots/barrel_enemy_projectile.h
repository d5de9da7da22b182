#pragma once
#include "game/guards/moves/road_probe.h"
#include "game/guards/shots/enemy_projectile.h"

namespace Vantor::Enemies {

// A barrel that rolls along the road until a wall or the end of its lane. The object's position is the barrel's centre.
class BarrelEnemyProjectile final : public EnemyProjectile {
 public:
  static void Describe(TypeBuilder<BarrelEnemyProjectile>& type);
  BarrelEnemyProjectile();
  void OnEnable() override { mover_.Land(); }
  bool IsFacingPerpendicularToPlayer() const;

 private:
  void Move(float seconds) override;

  Ref<SceneObject> Rolls_;  // the rotating part; may be null
  float GravityScale_ = 1;  // multiplies the world's gravity when the barrel falls
  RoadMover mover_;
};

}  // namespace Vantor::Enemies
