/*
 * Pushes window events through SDL's queue and checks which pause and focus calls a component
 * hears, and that a frame asked to be kept is drawn even while drawing is switched off.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/loop/engine.h"
#include "engine/objects/world.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/screen.h"
#include "said.h"

namespace engine {
namespace {

struct Listener final : Component {
  void OnApplicationPause(bool paused) override { Say(paused ? "pause" : "resume"); }
  void OnApplicationFocus(bool focused) override { Say(focused ? "focus" : "blur"); }
};

TEST(Window, PausesTheGameOnceWhileThePlayerIsElsewhere) {
  Register<Listener>("WindowListener");
  Screen screen("Test", 64, 64);
  Engine game({.DataFolder = testing::TempDir() + "vantor-window"});
  world->Create("Listener").Add<Listener>();
  game.HandleWindow(screen);
  // Drops what was said during the start, so that only the events sent below count.
  Said();
  const auto tell = [&](SDL_WindowEventID what) {
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = static_cast<Uint8>(what);
    SDL_PushEvent(&event);
    game.HandleWindow(screen);
    return Said();
  };
  EXPECT_EQ(tell(SDL_WINDOWEVENT_FOCUS_LOST) + tell(SDL_WINDOWEVENT_MINIMIZED) + tell(SDL_WINDOWEVENT_HIDDEN),
            "blur pause ");
  EXPECT_TRUE(game.Paused());
  // Coming back into view resumes the game without a "focus ", since no event has returned the
  // focus yet.
  EXPECT_EQ(tell(SDL_WINDOWEVENT_SHOWN) + tell(SDL_WINDOWEVENT_RESTORED), "resume ");
  EXPECT_FALSE(game.Paused());
  EXPECT_EQ(tell(SDL_WINDOWEVENT_FOCUS_LOST) + tell(SDL_WINDOWEVENT_FOCUS_GAINED), "blur pause resume focus ");
}

TEST(Window, DrawsAFrameThatIsKeptAlsoWhereOnlySomeFramesAreDrawn) {
  Screen screen("Test", 64, 64);
  Engine game({.DataFolder = testing::TempDir() + "vantor-window"});
  game.Draws = false;
  game.Frame(1 / 60.0);
  EXPECT_FALSE(renderer->KeptFrame());
  // With Draws off the frame above kept nothing; this request makes the very next frame an
  // exception.
  renderer->KeepNextFrame();
  game.Frame(1 / 60.0);
  EXPECT_TRUE(renderer->KeptFrame()) << "a later frame shows another scene";
}

}  // namespace
}  // namespace engine
