#pragma once
#include <string_view>

#include "engine/input/action.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Simulates the player's input for tests and automation. `targetDevice` is the device whose binding is used
// ("Keyboard", "Gamepad"). It takes effect with the next frame's input. Nothing happens when the action has no binding
// for the device.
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
