/*
 * Tests pressing controls through the actions they are bound to. The caller names an action and a
 * device, and the helper finds the matching binding and feeds its control. The input is read in
 * the next frame, so each check comes after game.Frames.
 */
#include "framework/debug/input_action_extensions.h"

#include <gtest/gtest.h>

#include "engine/input/actions.h"
#include "engine/loop/test_game.h"

namespace Ostrel::Nembra::GameCore {
namespace {

TEST(InputActionExtensions, PressTheControlsBoundToAnAction) {
  TestGame game;
  // Jump and Walk are bound on both devices, so the device name has to choose. Walk has a stick
  // and a composite of four keys, Lean a composite of two.
  const auto actions = InputActions::FromText(R"json({"maps": [{"name": "m",
    "actions": [{"name": "Jump"}, {"name": "Walk", "type": "Value"}, {"name": "Lean", "type": "Value"}], "bindings": [
    {"path": "<Gamepad>/dpad/up", "action": "Jump"}, {"path": "<Keyboard>/w", "action": "Jump"},
    {"path": "<Gamepad>/leftStick", "action": "Walk"},
    {"path": "2DVector", "isComposite": true, "action": "Walk"},
    {"name": "up", "path": "<Keyboard>/i", "isPartOfComposite": true, "action": "Walk"},
    {"name": "down", "path": "<Keyboard>/k", "isPartOfComposite": true, "action": "Walk"},
    {"name": "left", "path": "<Keyboard>/j", "isPartOfComposite": true, "action": "Walk"},
    {"name": "right", "path": "<Keyboard>/l", "isPartOfComposite": true, "action": "Walk"},
    {"path": "1DAxis", "isComposite": true, "action": "Lean"},
    {"name": "negative", "path": "<Keyboard>/q", "isPartOfComposite": true, "action": "Lean"},
    {"name": "positive", "path": "<Keyboard>/e", "isPartOfComposite": true, "action": "Lean"}]}]})json");
  const InputActionMap& map = actions->Map("m");
  actions->Enable();

  InputActionExtensions::SimulateButtonInput(map.Action("Jump"), "Keyboard", true);
  InputActionExtensions::SimulateButtonInput(map.Action("Walk"), "Joystick", true);  // ignored: no such device
  InputActionExtensions::SimulateButtonInput(map.Action("Walk"), "Gamepad", true);  // ignored: a stick is no button
  // Split over the keys: j gets 0.5 for left and i gets 0.8 for up, which the composite joins
  // again.
  InputActionExtensions::SimulateVector2Input(map.Action("Walk"), "Keyboard", {-0.5f, 0.8f});
  // The axis is the positive side minus the negative one: 0.25 - 1 = -0.75.
  InputActionExtensions::Simulate1DAxisCompositeInput(map.Action("Lean"), "Keyboard",
                                                      {.PositiveValue = 0.25f, .NegativeValue = 1});
  game.Frames(1);
  EXPECT_TRUE(map.Action("Jump").Triggered());
  EXPECT_EQ(map.Action("Walk").Value<Vec2>(), Vec2(-0.5f, 0.8f));
  EXPECT_EQ(map.Action("Lean").Value<float>(), -0.75f);
  InputActionExtensions::SimulateButtonInput(map.Action("Jump"), "Keyboard", false);
  game.Frames(1);
  EXPECT_FALSE(map.Action("Jump").IsPressed());
  // Lets go of the keys first, so that they do not compete with the stick for the value of Walk.
  InputActionExtensions::SimulateVector2Input(map.Action("Walk"), "Keyboard", Vec2(0));
  InputActionExtensions::SimulateVector2Input(map.Action("Walk"), "Gamepad", {0.6f, -0.8f});
  game.Frames(1);
  EXPECT_EQ(map.Action("Walk").Value<Vec2>(), Vec2(0.6f, -0.8f));

  EXPECT_EQ(InputBindingExtensions::ExtractInputControlPathFromBinding({.Path = "<Keyboard>/s"}), "s");
  // The result is the same without a device and a slash in front.
  EXPECT_EQ(InputBindingExtensions::ExtractInputControlPathFromBinding({.Path = "xs"}), "s");
}

}  // namespace
}  // namespace Ostrel::Nembra::GameCore
