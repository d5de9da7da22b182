/*
 * Drives input actions with simulated keys, sticks and fingers and compares what their listeners
 * say. The fixture reads the actions from JSON, enables their map and gives each action three
 * listeners, which write its name with a plus when it starts, bare when it is performed and with a
 * minus when it is cancelled. A test first queues input, then calls Frame, which steps the game
 * and returns the words said since the last look. An expected string is therefore the ordered list
 * of events of that frame.
 */
#include "engine/input/actions.h"

#include <SDL_events.h>
#include <gtest/gtest.h>

#include "engine/errors/errors.h"
#include "engine/input/input.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "said.h"

namespace engine {
namespace {

constexpr auto Bindings = R"json({"name": "Test", "maps": [{"name": "Running", "actions": [
    {"name": "Jump", "type": "Button"}, {"name": "Slide", "type": "Button"}, {"name": "Right", "type": "Button"},
    {"name": "Walk", "type": "Value", "initialStateCheck": true}, {"name": "Console", "type": "Button"},
    {"name": "Kill", "type": "Button"}],
  "bindings": [
    {"path": "<Keyboard>/w", "action": "Jump"}, {"path": "<Keyboard>/space", "action": "Jump"},
    {"path": "<Keyboard>/s", "action": "Slide"},
    {"path": "<Gamepad>/leftStick/right", "processors": "AxisDeadzone(min=0.9)", "action": "Right"},
    {"path": "2DVector", "isComposite": true, "action": "Walk"},
    {"name": "up", "path": "<Keyboard>/w", "isPartOfComposite": true, "action": "Walk"},
    {"name": "left", "path": "<Keyboard>/a", "isPartOfComposite": true, "action": "Walk"},
    {"path": "<Touchscreen>/touch2/press", "interactions": "Hold(duration=5)", "action": "Console"},
    {"path": "Button With One Modifier", "isComposite": true, "action": "Kill"},
    {"name": "modifier", "path": "<Keyboard>/shift", "isPartOfComposite": true, "action": "Kill"},
    {"name": "button", "path": "<Keyboard>/z", "isPartOfComposite": true, "action": "Kill"}]}]})json";

struct Actions : testing::Test {
  TestGame game;
  Owned<InputActions> actions = InputActions::FromText(Bindings);
  // Initialised from actions, so it has to be declared after it.
  InputActionMap& map = actions->Map("Running");

  Actions() {
    map.Enable();
    for (const auto& action : map.Actions()) {
      const std::string name = action->Name();
      action->Started.Add([name](const ActionReading&) { Say(name + "+"); });
      action->Performed.Add([name](const ActionReading&) { Say(name); });
      action->Canceled.Add([name](const ActionReading&) { Say(name + "-"); });
    }
    // Throws away anything said so far, so that each test begins with an empty record.
    Said();
  }
  void Press(Key key, bool down = true) { input->SendKey(key, down, Time::Real()); }
  std::string Frame(double seconds = 1 / 60.0) {
    game.Step(seconds);
    return Said();
  }
};

TEST_F(Actions, TriggerForOneFrameAPress) {
  InputAction& jump = map.Action("Jump");
  Press(Key::Space);
  EXPECT_EQ(Frame(), "Jump+ Jump ");
  EXPECT_TRUE(jump.Triggered());
  Press(Key::Space);  // the system repeats a held key
  Press(Key::W);  // a second key of the same action changes nothing
  // W is also the up key of Walk. Walk's first two listeners are removed so that only Jump could
  // speak here; its Canceled listener stays, hence the "Walk- " at the end.
  map.Action("Walk").Performed.RemoveAll();
  map.Action("Walk").Started.RemoveAll();
  EXPECT_EQ(Frame(), "");
  EXPECT_FALSE(jump.Triggered());
  EXPECT_TRUE(jump.IsPressed());
  Press(Key::Space, false);
  // W still holds Jump down, so it is cancelled only when the last of its keys is let go.
  EXPECT_EQ(Frame(), "");
  Press(Key::W, false);
  EXPECT_EQ(Frame(), "Jump- Walk- ");
}

TEST_F(Actions, APressShorterThanAFrameIsNotLost) {
  // Both events are queued before the step, so one frame has to tell the whole press, and the key
  // reads as pressed, released and not down at once.
  Press(Key::S);
  Press(Key::S, false);
  EXPECT_EQ(Frame(), "Slide+ Slide Slide- ");
  EXPECT_TRUE(map.Action("Slide").Triggered());
  EXPECT_TRUE(keyboard->WasPressed(Key::S) && keyboard->WasReleased(Key::S) && !keyboard->IsDown(Key::S));
}

TEST_F(Actions, AStickPressesOnceBeyondItsDeadZone) {
  const auto push = [&](float x) {
    input->Send(ControlsAt("<Gamepad>/leftStick/x")[0].Control, x, 0);
    return Frame();
  };
  EXPECT_EQ(push(-1), "");
  EXPECT_EQ(push(0.89f), "");
  EXPECT_EQ(push(0.92f), "Right+ Right ");
  // 0.92 lies beyond the minimum of 0.9 and presses. A drop to 0.911 must neither release nor
  // press again; 0.5 releases.
  EXPECT_EQ(push(0.911f), "");  // the stick trembles
  EXPECT_EQ(push(0.5f), "Right- ");
}

TEST_F(Actions, ReadTwoAxesFromFourKeys) {
  Press(Key::W);
  Press(Key::A);
  Frame();
  // Up and left give (-1, 1), which is scaled to length 1: 1 / sqrt(2) = 0.7071 on each axis.
  const Vec2 walk = map.Action("Walk").Value<Vec2>();
  EXPECT_NEAR(walk.x, -0.7071f, 1e-4f);
  EXPECT_NEAR(walk.y, 0.7071f, 1e-4f);
}

TEST_F(Actions, WaitForModifiersAndHolds) {
  Press(Key::Z);
  EXPECT_EQ(Frame(), "");
  // The modifier may come after the button, and the right shift key satisfies a binding that names
  // just shift.
  Press(Key::RightShift);
  EXPECT_EQ(Frame(), "Kill+ Kill ");
  // Touches count from 0, so touch2 needs a third finger. The hold starts Console at once but
  // performs it only after 5 seconds: 4.9 are too few, 4.9 + 0.2 are enough.
  for (int finger = 0; finger < 3; ++finger) input->SendFinger(finger, TouchPhase::Began, Vec2(finger), Time::Real());
  EXPECT_EQ(Frame(), "Console+ ");
  EXPECT_EQ(Frame(4.9), "");
  EXPECT_EQ(Frame(0.2), "Console ");
}

TEST_F(Actions, HearOnlyTheBindingsAndDevicesThatAreAdmitted) {
  // Presses and releases the key in separate frames, so that no key is still held when the next
  // one is tried.
  const auto jumps = [&](Key key) {
    Press(key);
    const bool jumps = Frame().find("Jump+") != std::string::npos;
    Press(key, false);
    Frame();
    return jumps;
  };
  actions->SetBindingMask({.Path = "<Keyboard>/space"});
  EXPECT_FALSE(jumps(Key::W));
  EXPECT_TRUE(jumps(Key::Space));
  actions->SetDevices({"Gamepad"});
  EXPECT_FALSE(jumps(Key::Space));
  // Empty values lift both restrictions: W, refused above, is heard again.
  actions->SetBindingMask({});
  actions->SetDevices({});
  EXPECT_TRUE(jumps(Key::W));
}

TEST_F(Actions, LetGoWhenDisabledAndNeedANewPressAfterwards) {
  Press(Key::W);
  Frame();
  map.Disable();
  // Disabling cancels held actions at once, without waiting for a frame, so the words are read
  // directly.
  EXPECT_EQ(Said(), "Jump- Walk- ");
  map.Enable();
  // W is still down. Walk asks for an initial state check and starts again from the held key,
  // while Jump waits for a release and a new press.
  EXPECT_EQ(Frame(), "Walk+ Walk ");  // reading a value also gives its state
  Press(Key::W, false);
  Frame();
  Press(Key::W);
  EXPECT_EQ(Frame(), "Jump+ Jump Walk+ Walk ");
}

TEST_F(Actions, MayDisableOrEndThemselvesWhileTheyTell) {
  // Runs after the fixture's own listener, so "Jump " is said before the disabling cancels it.
  // Slide was pressed in the same frame but must no longer be told.
  map.Action("Jump").Performed.Add([&](const ActionReading&) { actions->Disable(); });
  map.Action("Slide").Performed.Add([&](const ActionReading&) { Say("late"); });
  Press(Key::W);
  Press(Key::S);
  EXPECT_EQ(Frame(), "Jump+ Jump Jump- ");
  actions.reset();
  Press(Key::W, false);
  EXPECT_EQ(Frame(), "");
}

TEST_F(Actions, NameMissingActionsAndControls) {
  EXPECT_THROW(map.Action("Fly"), NotFound);
  EXPECT_THROW(InputActions::FromText("{"), FormatError);
  EXPECT_THROW(InputActions::FromText(R"({"maps": [{"nam": "x"}]})"), FormatError);
  const auto log = LogWatch::Start();
  // An unknown control is only logged and reading goes on, whereas broken JSON or a misspelt field
  // throws.
  InputActions::FromText(R"({"maps": [{"name": "m", "actions": [{"name": "a"}],
                             "bindings": [{"path": "<Keyboard>/nokey", "action": "a"}]}]})");
  EXPECT_EQ(log->Last(), "The binding of a names no control: <Keyboard>/nokey");
  SetLogHandler(nullptr);
}

TEST_F(Actions, GoOnWhenAListenerFails) {
  const auto log = LogWatch::Start();
  // The fixture's listener comes first, so "Jump+ " is said before the throw. The error goes to
  // the log under the action's name, and the rest of Jump and all of Slide still follow.
  map.Action("Jump").Started.Add([](const ActionReading&) { throw Error("stumbled"); });
  Press(Key::Space);
  Press(Key::S);
  EXPECT_EQ(Frame(), "Jump+ Jump Slide+ Slide ");
  EXPECT_EQ(log->Last(), "Jump: stumbled");
  SetLogHandler(nullptr);
}

}  // namespace
}  // namespace engine
