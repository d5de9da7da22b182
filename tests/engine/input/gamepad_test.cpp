/*
 * Checks that a controller button travels through SDL's event queue into the input system, with a
 * virtual joystick in place of real hardware.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/input/controls.h"
#include "engine/input/input.h"
#include "engine/loop/test_game.h"
#include "engine/rendering/screen.h"

namespace engine {
namespace {

TEST(Gamepad, IsHeardWhereAWindowIs) {
  SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");  // the test's window has no focus
  const Screen window("Test", 64, 64);
  TestGame game;
  const auto hear = [&game] {
    for (SDL_Event event; SDL_PollEvent(&event);) input->HandleEvent(event);
    game.Frames(1);
  };
  // Six axes, fifteen buttons and no hats.
  const int place = SDL_JoystickAttachVirtual(SDL_JOYSTICK_TYPE_GAMECONTROLLER, 6, 15, 0);
  ASSERT_GE(place, 0) << SDL_GetError();
  SDL_Joystick* const pad = SDL_JoystickOpen(place);
  hear();
  SDL_JoystickSetVirtualButton(pad, SDL_CONTROLLER_BUTTON_X, 1);
  hear();
  // SDL's X is the left one of the four face buttons, which the control path calls buttonWest.
  EXPECT_EQ(input->ValueOf(ControlsAt("<Gamepad>/buttonWest")[0].Control), 1);
  SDL_JoystickClose(pad);
  SDL_JoystickDetachVirtual(place);
}

}  // namespace
}  // namespace engine
