#pragma once
#include <array>
#include <initializer_list>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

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

  // The first control of the device that is bound to the action. T is float for a button or an axis, and Vec2 for a
  // stick, which gives its x and its y axis. Empty when there is none.
  template <class T>
  static std::vector<ControlPart> TryFindControlTypeMatchingDevice(const InputAction& action,
                                                                   std::string_view targetDevice);

  // The controls of the first composite for the device; empty when there is none. One of the controls is empty when the
  // device does not have it.
  using FoundControl = std::optional<ControlPart>;
  struct Composite1DAxisControls {
    FoundControl Positive, Negative;
  };
  static std::optional<Composite1DAxisControls> TryFind1DAxisCompositeControlsForDevice(const InputAction& action,
                                                                                        std::string_view targetDevice);
  using Composite2DVectorControls = std::array<FoundControl, 4>;  // up, down, left, right
  static std::optional<Composite2DVectorControls> TryFind2DVectorCompositeControlsForDevice(
      const InputAction& action, std::string_view targetDevice);
  // The index of the composite's first part, or -1.
  static int FindIndexOfValidCompositeForDevice(const InputAction& action, std::string_view targetDevice,
                                                std::string_view compositeType);

  // All controls change at the same moment. Empty ones are left out.
  static void QueueInputDeviceStateChange(std::initializer_list<std::pair<FoundControl, float>> controlToValueList);
};

struct InputBindingExtensions {
  static std::string_view ExtractInputControlPathFromBinding(const InputBinding& binding);  // "s" of "<Keyboard>/s"
  static bool IsForDevice(const InputBinding& binding, std::string_view device);
};

struct InputControlExtensions {
  static bool IsForDevice(Control control, std::string_view device);
};

}  // namespace Ostrel::Nembra::GameCore
