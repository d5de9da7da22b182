#pragma once
#include "engine/objects/component.h"

namespace Vantor::UI {

// Marks a button that costs something while this is enabled: the frame of the keys never goes there by itself. See
// ChoosingFrame.
class HasPrice : public Component {};

}  // namespace Vantor::UI
