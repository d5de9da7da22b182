#pragma once
#include <string_view>

#include "engine/input/action.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Lets tests and automation press what a player would press: they name the action, and the device that should seem to
// have done it ("Keyboard", "Gamepad"). It takes effect with the next frame's input. Nothing happens when that device
// cannot.
struct InputActionExtensions {
  struct Composite1DAxisInput {
    float PositiveValue = 0, NegativeValue = 0;
  };

  static void SimulateButtonInput(const InputAction& targetAction, std::string_view targetDevice, bool pressed);
  static void SimulateVector2Input(const InputAction& targetAction, std::string_view targetDevice, Vec2 value);
  static void Simulate1DAxisCompositeInput(const InputAction& targetAction, std::string_view targetDevice,
                                           Composite1DAxisInput axisInput);

  // The index of the composite's first part, or -1.
  static int FindIndexOfValidCompositeForDevice(const InputAction& action, std::string_view targetDevice,
                                                std::string_view compositeType);
};

struct InputBindingExtensions {
  static std::string_view ExtractInputControlPathFromBinding(const InputBinding& binding);  // "s" of "<Keyboard>/s"
  static bool IsForDevice(const InputBinding& binding, std::string_view device);
};

}  // namespace Ostrel::Nembra::GameCore
