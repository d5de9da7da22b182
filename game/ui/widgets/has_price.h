#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::UI {

// Marks a button that costs something while this is enabled: the frame of the keys goes there by itself only if the
// button is golden. SetPrice adds it; in data it marks videos, which cost time, and their cross, which costs the
// reward. See ChoosingFrame.
class HasPrice : public Component {
 public:
  static void Describe(TypeBuilder<HasPrice>&) {}
};

}  // namespace Vantor::UI
