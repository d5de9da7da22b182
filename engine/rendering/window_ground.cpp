/*
 * Sets the background colour of an X11 window through SDL's handles, and does nothing on other
 * systems.
 */
#include "engine/rendering/window_ground.h"

#include <SDL_syswm.h>

#include "engine/system/loaded_library.h"

namespace engine {

void SetWindowGround(SDL_Window& window, Colour ground) {
  SDL_SysWMinfo info;
  // SDL requires the version to be filled in before the query.
  SDL_VERSION(&info.version);
  if (!SDL_GetWindowWMInfo(&window, &info) || info.subsystem != SDL_SYSWM_X11) return;
  const auto part = [](float share) { return static_cast<unsigned long>(share * 255); };
  XSetWindowAttributes wanted{};
  // Packed as 0xRRGGBB: shares of 1, 0.5 and 0 give 0xFF7F00.
  wanted.background_pixel = part(ground.R) << 16 | part(ground.G) << 8 | part(ground.B);
  wanted.bit_gravity = NorthWestGravity;  // the former picture stays at the upper left
  const decltype(&XChangeWindowAttributes) change = LoadedLibrary("libX11.so.6").Find("XChangeWindowAttributes");
  // Without the library's function the window keeps its background.
  if (change) change(info.info.x11.display, info.info.x11.window, CWBackPixel | CWBitGravity, &wanted);
}

}  // namespace engine
