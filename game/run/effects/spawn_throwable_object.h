#pragma once
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor {

// A thing in somebody's hand that is there while he throws: called by animations and other wired events.
class SpawnThrowableObject final : public Component {
 public:
  static void Describe(TypeBuilder<SpawnThrowableObject>& type);
  void ActivateObject() { Show(true); }
  void DeactivateObject() { Show(false); }

 private:
  void Show(bool isThere);
  Ref<SceneObject> targetObject_;  // may have an animator, which learns it as "IsActive"
};

}  // namespace Vantor
