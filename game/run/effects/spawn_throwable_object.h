#pragma once
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor {

// Shows an object in a character's hand while he throws it. Called by animations and from data.
class SpawnThrowableObject final : public Component {
 public:
  static void Describe(TypeBuilder<SpawnThrowableObject>& type);
  void ActivateObject() { Show(true); }
  void DeactivateObject() { Show(false); }

 private:
  void Show(bool isThere);
  Ref<SceneObject> targetObject_;  // its animator, if any, gets the parameter "IsActive"
};

}  // namespace Vantor
