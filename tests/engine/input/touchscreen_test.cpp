/*
 * Feeds mouse, finger, key and window events to the input system and checks the touches that come
 * out, the playing of input scripts and the choice of the device used last. The fixture sets a
 * screen of 540 x 960 pixels. Events sent before a call of Frame belong to the frame it steps, so
 * these calls divide a gesture into its moments. Touches are numbered in the order in which they
 * land, whatever number the system gives the finger.
 */
#include "engine/input/touchscreen.h"

#include <SDL_events.h>
#include <gtest/gtest.h>

#include "engine/errors/errors.h"
#include "engine/input/input.h"
#include "engine/input/input_script.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "said.h"

namespace engine {
namespace {

struct Touches : testing::Test {
  TestGame game;
  Touches() { input->SetScreen({540, 960}, 96); }

  // Touch phases of the next frame: "1b 1m 1e" if finger 1 began, moved and ended.
  std::string Frame(double seconds = 1 / 60.0) {
    game.Step(seconds);
    std::string text;
    for (const Touch& touch : touchscreen->Samples()) {
      // The phase picks its letter by its number, so the string has to follow the order of the
      // TouchPhase values.
      text += std::to_string(touch.Id) + "-bmecs"[static_cast<int>(touch.Phase)] + " ";
    }
    return text;
  }
  static void Mouse(std::uint32_t type, int x, int y) {
    SDL_Event event{};
    event.type = type;
    if (type == SDL_MOUSEMOTION) {
      event.motion.x = x;
      event.motion.y = y;
    } else {
      event.button.button = SDL_BUTTON_LEFT;
      event.button.x = x;
      event.button.y = y;
    }
    input->HandleEvent(event);
  }
};

TEST_F(Touches, TheMouseIsAFingerThatMeasuresFromTheBottomLeft) {
  Mouse(SDL_MOUSEMOTION, 10, 10);
  EXPECT_EQ(Frame(), "");
  // SDL measures y from the top, touches from the bottom: 960 - 10 = 950, and for the press below
  // 960 - 900 = 60.
  EXPECT_EQ(touchscreen->Hover(), Vec2(10, 950));
  Mouse(SDL_MOUSEBUTTONDOWN, 100, 900);
  EXPECT_EQ(Frame(), "1b ");
  EXPECT_EQ(touchscreen->Primary().Position, Vec2(100, 60));
  EXPECT_EQ(touchscreen->Inches(Vec2(160, 80)), Vec2(1, 0.5f));  // screens that report 96 dots an inch count as 160
  EXPECT_EQ(Frame(), "");
  // A resting finger gives no sample, but it can still be read as the primary touch.
  EXPECT_EQ(touchscreen->Primary().Phase, TouchPhase::Stationary);
  Mouse(SDL_MOUSEBUTTONUP, 100, 900);
  EXPECT_EQ(Frame(), "1e ");
  EXPECT_FALSE(touchscreen->Pressed());
  EXPECT_EQ(touchscreen->Primary().Id, 1);
  Mouse(SDL_MOUSEBUTTONDOWN, 1, 1);
  // A new press gets a new number, although it is the same mouse.
  EXPECT_EQ(Frame(), "2b ");
}

// Swipes are measured over the latest samples. A mouse that reports 1,000 times a second must not fill them all.
TEST_F(Touches, MovesOfOneFrameAreOneSample) {
  Mouse(SDL_MOUSEBUTTONDOWN, 0, 0);
  for (int x = 1; x <= 16; ++x) Mouse(SDL_MOUSEMOTION, x, 0);
  // The sixteen moves become one sample that keeps the last place, x = 16. The beginning stays a
  // sample of its own.
  EXPECT_EQ(Frame(), "1b 1m ");
  EXPECT_EQ(Frame(), "");
  EXPECT_EQ(touchscreen->Primary().Position.x, 16);
  Mouse(SDL_MOUSEMOTION, 20, 0);
  Mouse(SDL_MOUSEBUTTONUP, 25, 0);
  // The release is not joined with the move before it, so the end of a swipe stays visible.
  EXPECT_EQ(Frame(), "1m 1e ");
  EXPECT_TRUE(touchscreen->Fingers().empty());
}

TEST_F(Touches, TheFirstFingerStaysThePrimaryOne) {
  input->SendFinger(70, TouchPhase::Began, {1, 1}, 0);
  input->SendFinger(71, TouchPhase::Began, {2, 2}, 0);
  EXPECT_EQ(Frame(), "1b 2b ");
  input->SendFinger(70, TouchPhase::Ended, {1, 1}, 0);
  EXPECT_EQ(Frame(), "1e ");
  // The primary touch is not handed on when its finger lifts. Pressed is therefore false although
  // the second finger is still down.
  EXPECT_EQ(touchscreen->Primary().Id, 1);
  EXPECT_FALSE(touchscreen->Pressed());
  ASSERT_EQ(touchscreen->Fingers().size(), 1u);
  EXPECT_EQ(touchscreen->Fingers()[0].Id, 2);
}

TEST_F(Touches, ARestingPalmGivesWayToAFingerThatLandsOrMoves) {
  input->SendFinger(1, TouchPhase::Began, {300, 300}, 0);
  input->SendFinger(2, TouchPhase::Began, {10, 10}, 0);  // a palm, far from the finger
  input->SendFinger(1, TouchPhase::Ended, {300, 300}, 0);
  Frame();
  // Two pixels are too little to make the palm the primary touch; the move from 12 to 80 further
  // down is enough.
  input->SendFinger(2, TouchPhase::Moved, {12, 10}, 0);
  Frame();
  EXPECT_FALSE(touchscreen->Pressed());
  input->SendFinger(1, TouchPhase::Began, {300, 300}, 0);
  Frame();
  // Numbers 1 and 2 are taken, so the finger that lands anew is 3, and it becomes primary at once.
  EXPECT_EQ(touchscreen->Primary().Id, 3);
  EXPECT_TRUE(touchscreen->Pressed());
  input->SendFinger(1, TouchPhase::Ended, {300, 300}, 0);
  Frame();
  input->SendFinger(2, TouchPhase::Moved, {80, 10}, 0);
  Frame();
  EXPECT_EQ(touchscreen->Primary().Id, 2);
}

TEST_F(Touches, FingersAreLiftedWhenTheWindowLosesTheFocus) {
  Mouse(SDL_MOUSEBUTTONDOWN, 0, 0);
  Frame();
  SDL_Event event{};
  event.type = SDL_WINDOWEVENT;
  event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
  input->HandleEvent(event);
  EXPECT_EQ(Frame(), "1c ");
  // The touch was cancelled with the focus, so the late release must not end it a second time.
  Mouse(SDL_MOUSEBUTTONUP, 0, 0);
  EXPECT_EQ(Frame(), "");

  Mouse(SDL_MOUSEBUTTONDOWN, 0, 0);  // pressed and released in the same frame
  input->HandleEvent(event);
  EXPECT_EQ(Frame(), "2b 2c ");
  EXPECT_TRUE(touchscreen->Fingers().empty());
  EXPECT_FALSE(touchscreen->Pressed());
}

TEST_F(Touches, PlayFromAScript) {
  InputScript script = InputScript::Read(R"(
    # comes up to the start
    0.1  key space
    0.2  swipe right at 50 10 for 0.05
    +0.3 tap 50 10
    +0.1 type Ada L
  )");
  std::string all, typed;
  int jumps = 0;
  Vec2 end{0};
  // Sixty frames of a sixtieth of a second give the script one second to finish.
  for (int i = 0; i < 60; ++i) {
    // Played before the step, so that what the script sends belongs to the frame read right after.
    script.Play(*input, *touchscreen, Time::Real());
    all += Frame();
    typed += keyboard->TypedText();
    jumps += keyboard->WasPressed(Key::Space);
    // Keeps the last place of the swipe; the tap that follows is touch 2 and must not overwrite
    // it.
    if (touchscreen->Primary().Id == 1) end = touchscreen->Primary().Position;
  }
  EXPECT_EQ(all, "1b 1m 1m 1m 1m 1m 1m 1e 2b 2e ");
  // The script places touches in percent: 50 of 540 is 270 and 10 of 960 is 96. The swipe covers
  // 1.2 inches of 160 dots, so it ends at x = 270 + 192 = 462.
  EXPECT_EQ(end, Vec2(270 + 1.2f * 160, 96));
  EXPECT_EQ(typed, "Ada L");
  EXPECT_EQ(jumps, 1);
  EXPECT_TRUE(script.Finished());
}

TEST_F(Touches, TheDeviceUsedLastIsKnownAndAtFirstItIsAKeyboardWithoutATouchscreen) {
  EXPECT_EQ(input->LastDevice(), InputDevice::Keyboard);
  Mouse(SDL_MOUSEMOTION, 10, 10);
  Mouse(SDL_MOUSEBUTTONDOWN, 10, 10);
  Frame();
  EXPECT_EQ(input->LastDevice(), InputDevice::Mouse);
  // A mouse click alone is no swipe. Moving with the button held, from 10 to 200, makes it one.
  EXPECT_FALSE(input->LastDeviceSwipes());
  Mouse(SDL_MOUSEMOTION, 200, 10);
  Frame();
  EXPECT_TRUE(input->LastDeviceSwipes());
  input->Send(ControlsAt("<Gamepad>/leftStick/left")[0].Control, -0.2f, 0);
  Frame();
  EXPECT_EQ(input->LastDevice(), InputDevice::Mouse) << "a stick that drifts";
  input->SendKey(Key::Escape, true, 0);
  Frame();
  EXPECT_EQ(input->LastDevice(), InputDevice::Keyboard);
  input->Send(ControlsAt("<Gamepad>/dpad/left")[0].Control, 1, 0);
  Frame();
  EXPECT_EQ(input->LastDevice(), InputDevice::Gamepad);
  input->SendFinger(1, TouchPhase::Began, {50, 50}, 0);
  Frame();
  EXPECT_EQ(input->LastDevice(), InputDevice::Touchscreen);
  input->SendKey(Key::Escape, true, 0);
  Frame();
  EXPECT_EQ(input->LastDevice(), InputDevice::Touchscreen) << "a phone's back button";
}

TEST(InputScripts, SayWhichLineIsWrong) {
  const std::pair<const char*, const char*> cases[] = {
      {"0 key space\nsoon key a", "Line 2 of the input script: \"soon\" is no number from 0 up"},
      {"1 key q9", "Line 1 of the input script: there is no key \"q9\""},
      {"1 swipe north", "Line 1 of the input script: \"north\" is no direction: right, left, up, down"},
      {"1 tap 50", "Line 1 of the input script: something is missing at the end"},
      {"1 tap 50 50 twice", "Line 1 of the input script: \"twice\" is too much"},
  };
  for (const auto& [text, message] : cases) {
    try {
      InputScript::Read(text);
      // Reached only if Read throws nothing. The try block is there because EXPECT_THROW would not
      // compare the message.
      ADD_FAILURE() << text;
    } catch (const FormatError& error) {
      EXPECT_STREQ(error.what(), message);
    }
  }
}

}  // namespace
}  // namespace engine
