#pragma once
#include "engine/math/colour.h"

struct SDL_Window;

namespace engine {

// Fills the part by which a window has just grown, until the next picture comes. X11 would show there what lies behind
// it.
void SetWindowGround(SDL_Window& window, Colour ground);

}  // namespace engine
