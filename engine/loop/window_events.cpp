/*
 * Turns the window's events into quitting, pauses, focus reports and a new picture size. The main
 * loop calls HandleWindow before each frame, then reads the pause to choose between a whole frame
 * and DrawAgain, which uses up uncovered_.
 */
#include "engine/loop/window_events.h"

#include <SDL.h>

#include <atomic>

#include "engine/audio/sound.h"
#include "engine/input/input.h"
#include "engine/loop/engine.h"
#include "engine/loop/time.h"
#include "engine/objects/world.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/screen.h"

namespace engine {

// Gives 0 when SDL cannot tell the display or its density.
static float DotsPerInch(Screen& window) {
  float dots = 0;
  const int display = SDL_GetWindowDisplayIndex(window.Window());
  return display >= 0 && SDL_GetDisplayDPI(display, &dots, nullptr, nullptr) == 0 ? dots : 0;
}

void Engine::Pause(bool paused) {
  // Losing the focus and being minimised both pause: the second finds paused_ already true and
  // reports nothing.
  if (std::exchange(paused_, paused) == paused) return;  // one change of the window may send several of these events
  sound->SetPaused(paused);
  world->RaisePause(paused);
}

// Other threads only set this flag; the window itself is touched in HandleWindow. The exchange
// reads and clears it in one step, so a request made meanwhile waits for the next call.
static std::atomic<bool> comesForward = false;
void ComeForward() { comesForward = true; }

void Engine::HandleWindow(Screen& window) {
  if (comesForward.exchange(false)) {
    SDL_RestoreWindow(window.Window());
    SDL_RaiseWindow(window.Window());
  }
  for (SDL_Event event; SDL_PollEvent(&event);) {
    if (event.type == SDL_QUIT) Quit();
    input->HandleEvent(event);
    if (event.type != SDL_WINDOWEVENT) continue;
    switch (event.window.event) {
      case SDL_WINDOWEVENT_CLOSE: Quit(); break;
      case SDL_WINDOWEVENT_SIZE_CHANGED:
      // Stays set until DrawAgain takes it, so several such events cost one redraw.
      case SDL_WINDOWEVENT_EXPOSED: uncovered_ = true; break;
      case SDL_WINDOWEVENT_MINIMIZED:
      case SDL_WINDOWEVENT_HIDDEN: Pause(true); break;
      case SDL_WINDOWEVENT_RESTORED:
      case SDL_WINDOWEVENT_SHOWN: Pause(false); break;
      case SDL_WINDOWEVENT_FOCUS_GAINED:
        // The pause ends before the focus is reported; on a loss the focus is reported first.
        Pause(false);
        world->RaiseFocus(true);
        break;
      case SDL_WINDOWEVENT_FOCUS_LOST:  // the player types into another window
        world->RaiseFocus(false);
        Pause(true);
        break;
    }
  }
  // Last, since the window learns its new size from the events above; the next picture needs it.
  if (renderer->Width() != window.Width() || renderer->Height() != window.Height() || Time::Frame() == 0) {
    // Before the first frame this runs even if the sizes agree, so that input learns the screen
    // and its density.
    renderer->SetSize(window.Width(), window.Height());
    input->SetScreen(Vec2(window.Width(), window.Height()), DotsPerInch(window));
  }
}

}  // namespace engine
