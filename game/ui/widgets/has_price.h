#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::UI {

// Marks a button that costs something while this is enabled, such as the cross of a video, which costs the reward: the
// frame of the keys never goes there by itself. See ChoosingFrame.
class HasPrice : public Component {
 public:
  static void Describe(TypeBuilder<HasPrice>&) {}
};

}  // namespace Vantor::UI
