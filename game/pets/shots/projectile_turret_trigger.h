#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "engine/rendering/material.h"
#include "game/names.h"

namespace Vantor::Pets {

class PetsShooting;

// A zone with a trigger collider. While it is active it outlines one obstacle inside, the one nearest to the shooter.
class ProjectileTurretTrigger final : public Component {
 public:
  static void Describe(TypeBuilder<ProjectileTurretTrigger>& type);

  // These also start and stop the SubColliders. `player`: followed if the zone has FollowPlayer; may be null.
  void StartDetection(SceneObject* player);
  void StopDetection();
  SceneObject* CurrentTarget() const { return CurrentTarget_.Get(); }  // null if there is none

  Ref<Pets::PetsShooting> PetsShooting;  // null: the zone itself counts as the shooter

  void OnTriggerStay(Collider& other) override;
  void OnTriggerExit(Collider& other) override;
  void OnUpdate() override;

 private:
  void AddObstacleToList(SceneObject& thing);
  void RemoveObstacleToList(SceneObject& thing);
  void UpdateCurrentObstacle();
  SceneObject* GetClosestObject(Vec3 position) const;

  Ref<Material> OutlineMaterial_;
  bool FollowPlayer_ = false;  // true: stays beside the player, who may change lanes
  std::vector<Ref<ProjectileTurretTrigger>> SubColliders_;

  bool IsActive_ = false;
  Ref<SceneObject> PlayerTransform_, CurrentTarget_;
  std::vector<Ref<SceneObject>> ObstaclesInCollider_;
};

}  // namespace Vantor::Pets
