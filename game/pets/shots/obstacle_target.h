#pragma once
#include <vector>

#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::Pets {

// Turns a shooting pet to the obstacle that has entered its trigger collider last. For developers the key P clears away
// all obstacles that have entered.
class ObstacleTarget final : public Component {
 public:
  static void Describe(TypeBuilder<ObstacleTarget>& type) { type.Field("Pet", &ObstacleTarget::Pet_); }
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;
  void OnUpdate() override;

 private:
  void ClearAway();

  Ref<SceneObject> Pet_;
  Ref<SceneObject> Target_;
  std::vector<Ref<SceneObject>> ObstaclesFound_;
};

}  // namespace Vantor::Pets
