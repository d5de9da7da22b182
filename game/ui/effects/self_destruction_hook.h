#pragma once
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::UI {

// Destroys its object. For the last event of an animation.
class SelfDestructionHook final : public Component {
 public:
  static void Describe(TypeBuilder<SelfDestructionHook>& type) {
    type.Operation("DestroyThis", &SelfDestructionHook::DestroyThis);
  }
  void DestroyThis() { Destroy(&Owner()); }
};

}  // namespace Vantor::UI
