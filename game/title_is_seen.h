#pragma once
#include "engine/scenes/scenes.h"
#include "game/scenes.h"

namespace Vantor {

// The title lives on while hub and road are made, 3 km away from it. Until it goes nothing may change its light or lie
// over it.
inline bool TitleIsSeen() { return scenes->IsLoaded(Scenes::Title); }

}  // namespace Vantor
