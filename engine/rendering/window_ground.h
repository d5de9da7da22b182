#pragma once
#include "engine/math/colour.h"

struct SDL_Window;

namespace engine {

// What a window shows where it has just grown, until the next picture comes. X11 would leave there what lies behind it.
void SetWindowGround(SDL_Window& window, Colour ground);

}  // namespace engine
