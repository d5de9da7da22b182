#pragma once
#include "engine/ui/sprite.h"
#include "game/names.h"

namespace Vantor::UI {

// A button whose time has not come looks dark. It can be pressed all the same: whoever listens says what is missing.
void LookReady(const Component& button, bool ready);

struct ReadySlab final : Component {  // what a dark button will wear again; none: it wears it
  Ref<Sprite> Slab;
};

}  // namespace Vantor::UI
