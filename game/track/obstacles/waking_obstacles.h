#pragma once
#include "framework/objects/movers.h"
#include "game/track/obstacles/activate_on_pawn_proximity.h"
#include "game/track/obstacles/obstacle.h"

namespace Ostrel::Nembra::RunnerMode {

// Plays an animation when the runner comes near. The look needs an ActivateOnPawnProximity, or an animator with the
// trigger "ActivationDistanceReached".
class TriggerAtDistanceObstaclePartTemplate : public ObstaclePartTemplate {
 public:
  static void Describe(TypeBuilder<TriggerAtDistanceObstaclePartTemplate>& type);

 protected:
  void SetUpObstacleData(SceneObject& look, const PartInstance& part) const override;
  static ActivateOnPawnProximity& FindProximityComponentOnStyledObject(SceneObject& look);

  float ActivationDistance_ = 20;  // metres
};

// Moves towards the runner once he is near. The moving part of the look has the collider and a
// MoveForwardsIndefinitely.
class AdvancingObstaclePartTemplate final : public TriggerAtDistanceObstaclePartTemplate {
 public:
  static void Describe(TypeBuilder<AdvancingObstaclePartTemplate>& type);
  Vec3 FarthestMove() const override;

 protected:
  void OverrideCollidersTo(SceneObject& look, const std::vector<PartColliderCreator*>* creators) const override;

 private:
  void SetUpObstacleData(SceneObject& look, const PartInstance& part) const override;
  static MoveForwardsIndefinitely& GetMoveForwardsOnObstacle(SceneObject& look);

  float Speed_ = 1;  // metres a second
};

}  // namespace Ostrel::Nembra::RunnerMode
