/*
 * Turns a value wanted for an action into events on the controls bound to it. Each Simulate
 * function searches the action's bindings for controls of the target device and hands pairs of
 * control and value to QueueInputDeviceStateChange, which alone sends to `input`. Composites are
 * read by position: a binding whose path names the type is followed directly by its parts. No
 * state is kept here between calls.
 */
#include "framework/debug/input_action_extensions.h"

#include <algorithm>

#include "engine/input/input.h"
#include "engine/loop/time.h"

namespace Ostrel::Nembra::GameCore {

// ---- finding controls ----

static std::vector<ControlPart> AxesOfStick(const InputBinding& binding) {  // empty when it is no stick
  // Both axes must exist as children of the path: "<Gamepad>/leftStick" is looked up with "/x" and
  // with "/y" added. Callers rely on getting either two parts, x first, or none.
  const auto x = ControlsAt(binding.Path + "/x"), y = ControlsAt(binding.Path + "/y");
  if (x.empty() || y.empty()) return {};
  return {x[0], y[0]};
}

template <class T>
std::vector<ControlPart> InputActionExtensions::TryFindControlTypeMatchingDevice(const InputAction& action,
                                                                                 std::string_view targetDevice) {
  for (const InputBinding& binding : action.Bindings()) {
    // Composites have no single control to return. The TryFind...Composite functions look for them
    // instead.
    if (binding.IsComposite) continue;
    std::vector<ControlPart> found = AxesOfStick(binding);
    // A float must not be answered with half a stick. When the binding is a stick, the result is
    // emptied and the search goes on with the next binding.
    if constexpr (std::same_as<T, float>) {
      found = found.empty() ? ControlsAt(binding.Path) : std::vector<ControlPart>();
      if (found.size() > 1) found.resize(1);  // either of two keys, such as both for "shift"
    }
    // Testing the first part is enough, since a stick's two axes come from the same binding.
    if (!found.empty() && InputControlExtensions::IsForDevice(found[0].Control, targetDevice)) return found;
  }
  return {};
}
// The template's body is in this file, so other files can link only against the types instantiated
// here. A further T needs its own line.
template std::vector<ControlPart> InputActionExtensions::TryFindControlTypeMatchingDevice<float>(const InputAction&,
                                                                                                 std::string_view);
template std::vector<ControlPart> InputActionExtensions::TryFindControlTypeMatchingDevice<Vec2>(const InputAction&,
                                                                                                std::string_view);

// A path that matches no control gives an empty entry, so the rest of the composite stays usable.
static InputActionExtensions::FoundControl FirstControlOf(const InputBinding& binding) {
  const std::vector<ControlPart> controls = ControlsAt(binding.Path);
  return controls.empty() ? InputActionExtensions::FoundControl() : controls[0];
}

std::optional<InputActionExtensions::Composite1DAxisControls>
InputActionExtensions::TryFind1DAxisCompositeControlsForDevice(const InputAction& action,
                                                               std::string_view targetDevice) {
  const int first = FindIndexOfValidCompositeForDevice(action, targetDevice, "1DAxis");
  const auto bindings = action.Bindings();
  // `first` is already the index of a part, not of the composite. With 5 bindings and first = 4, 4
  // + 2 > 5, so the incomplete composite is refused before subspan could run past the end.
  if (first < 0 || first + 2 > static_cast<int>(bindings.size())) return std::nullopt;
  Composite1DAxisControls found;
  // The name decides the side, so the two parts may come in either order. A part without
  // "positive" in its name counts as the negative one.
  for (const InputBinding& part : bindings.subspan(static_cast<std::size_t>(first), 2)) {
    (part.Name.find("positive") != part.Name.npos ? found.Positive : found.Negative) = FirstControlOf(part);
  }
  return found;
}

std::optional<InputActionExtensions::Composite2DVectorControls>
InputActionExtensions::TryFind2DVectorCompositeControlsForDevice(const InputAction& action,
                                                                 std::string_view targetDevice) {
  const int first = FindIndexOfValidCompositeForDevice(action, targetDevice, "2DVector");
  const auto bindings = action.Bindings();
  if (first < 0 || first + 4 > static_cast<int>(bindings.size())) return std::nullopt;
  Composite2DVectorControls found;
  // Unlike in the 1D case the names are not looked at: the parts must be listed as up, down, left,
  // right.
  std::ranges::transform(bindings.subspan(static_cast<std::size_t>(first), 4), found.begin(), FirstControlOf);
  return found;
}

int InputActionExtensions::FindIndexOfValidCompositeForDevice(const InputAction& action, std::string_view targetDevice,
                                                              std::string_view compositeType) {
  const auto bindings = action.Bindings();
  // Writing i + 1 < size keeps bindings[i + 1] valid, and also holds for an empty list, where size
  // - 1 would wrap around.
  for (std::size_t i = 0; i + 1 < bindings.size(); ++i) {
    if (bindings[i].Path.find(compositeType) == std::string::npos) continue;
    // The first part stands for the whole composite. If it belongs to another device, the search
    // goes on to the next composite of this type.
    if (InputBindingExtensions::IsForDevice(bindings[i + 1], targetDevice)) return static_cast<int>(i + 1);
  }
  return -1;
}

std::string_view InputBindingExtensions::ExtractInputControlPathFromBinding(const InputBinding& binding) {
  const std::string_view path = binding.Path;
  // Skips the ">" and the "/" after it. In "<Keyboard>/s" the ">" is at 9, so the rest starts at
  // 11.
  const std::size_t start = path.rfind('>') + 2;  // without a ">": from the second character on
  // substr throws when it starts beyond the end, so a path that is too short gives an empty result
  // instead.
  return path.substr(std::min(start, path.size()));
}

// Searches the path's text without resolving any control, so the device must be spelled as in the
// path.
bool InputBindingExtensions::IsForDevice(const InputBinding& binding, std::string_view device) {
  return binding.Path.find(device) != std::string::npos;
}

// Relies on the order of the Control values: keyboard, gamepad, joystick, touchscreen. A new
// control must be placed within the range of its device. The device name must match exactly.
bool InputControlExtensions::IsForDevice(Control control, std::string_view device) {
  if (control < Control::FirstPadButton) return device == "Keyboard";
  if (control < Control::FirstStickButton) return device == "Gamepad";
  return device == (control < Control::FirstFinger ? "Joystick" : "Touchscreen");
}

// ---- simulating input ----

void InputActionExtensions::QueueInputDeviceStateChange(
    std::initializer_list<std::pair<FoundControl, float>> controlToValueList) {
  // Read once before the loop, so that all events carry the same time.
  const double now = Time::Real();
  for (const auto& [control, value] : controlToValueList) {
    // A part with a negative Side stands for the lower half of an axis, so its value is negated:
    // 0.5 is sent as -0.5.
    if (control) input->Send(control->Control, control->Side < 0 ? -value : value, now);
  }
}

void InputActionExtensions::SimulateButtonInput(const InputAction& targetAction, std::string_view targetDevice,
                                                bool pressed) {
  const auto button = TryFindControlTypeMatchingDevice<float>(targetAction, targetDevice);
  if (!button.empty()) QueueInputDeviceStateChange({{button[0], pressed ? 1.f : 0.f}});
}

void InputActionExtensions::SimulateVector2Input(const InputAction& targetAction, std::string_view targetDevice,
                                                 Vec2 value) {
  const auto stick = TryFindControlTypeMatchingDevice<Vec2>(targetAction, targetDevice);
  // A stick takes precedence over a composite and gets the signed values as they are.
  if (!stick.empty()) return QueueInputDeviceStateChange({{stick[0], value.x}, {stick[1], value.y}});
  const auto found = TryFind2DVectorCompositeControlsForDevice(targetAction, targetDevice);
  if (!found) return;
  const auto& [up, down, left, right] = *found;
  // Each direction takes only its own half of an axis: (-0.5, 1) gives up 1, down 0, left 0.5,
  // right 0. The zeros are sent too, which releases a direction that an earlier call pressed.
  QueueInputDeviceStateChange({{up, std::max(value.y, 0.f)},
                               {down, std::max(-value.y, 0.f)},
                               {left, std::max(-value.x, 0.f)},
                               {right, std::max(value.x, 0.f)}});
}

void InputActionExtensions::Simulate1DAxisCompositeInput(const InputAction& targetAction, std::string_view targetDevice,
                                                         Composite1DAxisInput axisInput) {
  const auto controls = TryFind1DAxisCompositeControlsForDevice(targetAction, targetDevice);
  if (!controls) return;
  // The two sides are independent and may both be nonzero; neither is derived from the other.
  QueueInputDeviceStateChange(
      {{controls->Positive, axisInput.PositiveValue}, {controls->Negative, axisInput.NegativeValue}});
}

}  // namespace Ostrel::Nembra::GameCore
