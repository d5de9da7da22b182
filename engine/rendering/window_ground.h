#pragma once
#include "engine/math/colour.h"

struct SDL_Window;

namespace engine {

// Fills the area by which a window has just grown until the next picture comes, because X11 would show the windows
// behind it there.
void SetWindowGround(SDL_Window& window, Colour ground);

}  // namespace engine
