#pragma once
#include "framework/objects/movers.h"
#include "game/track/obstacles/activate_on_pawn_proximity.h"
#include "game/track/obstacles/obstacle.h"

namespace Ostrel::Nembra::RunnerMode {

// Plays its animation when the runner comes near. The look says which: by its ActivateOnPawnProximity, or by an
// animator with the trigger "ActivationDistanceReached".
class TriggerAtDistanceObstaclePartTemplate : public ObstaclePartTemplate {
 public:
  static void Describe(TypeBuilder<TriggerAtDistanceObstaclePartTemplate>& type);

 protected:
  void SetUpObstacleData(SceneObject& look, const PartInstance& part) const override;
  static ActivateOnPawnProximity& FindProximityComponentOnStyledObject(SceneObject& look);

  float ActivationDistance_ = 20;  // metres
};

// Comes towards the runner from then on. What moves is the part of the look with a MoveForwardsIndefinitely, which has
// the collider, too.
class AdvancingObstaclePartTemplate final : public TriggerAtDistanceObstaclePartTemplate {
 public:
  static void Describe(TypeBuilder<AdvancingObstaclePartTemplate>& type);

 private:
  void SetUpObstacleData(SceneObject& look, const PartInstance& part) const override;
  static MoveForwardsIndefinitely& GetMoveForwardsOnObstacle(SceneObject& look);

  float Speed_ = 1;  // metres a second
};

}  // namespace Ostrel::Nembra::RunnerMode
