#pragma once
#include "engine/scenes/scenes.h"
#include "game/scenes.h"

namespace Vantor {

// True while the title's scene is loaded. It stays visible while hub and road are built 3 km away, so nothing may
// change the light or cover the screen until it is unloaded.
inline bool TitleIsSeen() { return scenes->IsLoaded(Scenes::Title); }

}  // namespace Vantor
