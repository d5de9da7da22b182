#pragma once
#include "game/track/obstacles/obstacle.h"

namespace Ostrel::Nembra::RunnerMode {

// Sets up an obstacle in a scene without a road, where no ObstaclePartTemplate does so.
class ObstacleDamageSetup final : public Component {
 public:
  static void Describe(TypeBuilder<ObstacleDamageSetup>& type);
  void OnCreate() override;
  int DamageType() const { return DamageType_; }
  void SetDamageType(int id) { DamageType_ = id; }

 private:
  Ref<RunnerMode::Obstacle> Obstacle_;  // empty: the obstacle on the same object
  int DamageType_ = 0;  // row id in the damage table
  bool IsVolumetric_ = false;  // damages the runner as long as he stays inside
};

// Changes the traits of the obstacle on the same object each time that it is set up.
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

// Sets the damage by the look, so that the same piece of road is a poisonous puddle in one theme and ice in another.
class StyledObstacleDamageSwapper final : public ObstacleChanger {
 public:
  static void Describe(TypeBuilder<StyledObstacleDamageSwapper>& type);

 private:
  void Change(ObstacleTraits& traits) const override { traits.CollisionDamage = Damage_.GetEntry().Instantiate(); }
  DamageTableEntryHandle Damage_;
};

}  // namespace Ostrel::Nembra::RunnerMode
