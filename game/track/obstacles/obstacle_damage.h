#pragma once
#include "game/track/obstacles/obstacle.h"

namespace Ostrel::Nembra::RunnerMode {

// Sets up an obstacle that no piece of road sets up: one that stands in a scene by itself.
class ObstacleDamageSetup final : public Component {
 public:
  static void Describe(TypeBuilder<ObstacleDamageSetup>& type);
  void OnCreate() override;

 private:
  Ref<RunnerMode::Obstacle> Obstacle_;  // empty: the one beside it
  int DamageType_ = 0;  // row of the damage table
  bool IsVolumetric_ = false;  // hurts as long as one stays
};

// Beside an obstacle: changes how it hurts, each time that it is set up.
class ObstacleChanger : public Component {
 public:
  void OnEnable() override;

 protected:
  virtual void Change(ObstacleTraits& traits) const = 0;

 private:
  Routine WaitForObstacleComponent();
  void ChangeObstacle() { Change(obstacle_->Traits()); }

  Ref<RunnerMode::Obstacle> obstacle_;
};

// Lets a look decide what it does: the same piece of road is a poisonous puddle in one land and ice in another.
class StyledObstacleDamageSwapper final : public ObstacleChanger {
 public:
  static void Describe(TypeBuilder<StyledObstacleDamageSwapper>& type);

 private:
  void Change(ObstacleTraits& traits) const override { traits.CollisionDamage = Damage_.GetEntry().Instantiate(); }
  DamageTableEntryHandle Damage_;
};

}  // namespace Ostrel::Nembra::RunnerMode
