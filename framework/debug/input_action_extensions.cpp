#include "framework/debug/input_action_extensions.h"

#include <algorithm>

#include "engine/input/input.h"
#include "engine/loop/time.h"

namespace Ostrel::Nembra::GameCore {

static void Send(const InputBinding& binding, float value) {
  const std::vector<ControlPart> controls = ControlsAt(binding.Path);
  if (controls.empty()) return;
  input->Send(controls[0].Control, controls[0].Side < 0 ? -value : value, Time::Real());
}

void InputActionExtensions::SimulateButtonInput(const InputAction& targetAction, std::string_view targetDevice,
                                                bool pressed) {
  for (const InputBinding& binding : targetAction.Bindings()) {
    if (!binding.IsComposite && InputBindingExtensions::IsForDevice(binding, targetDevice)) {
      return Send(binding, pressed ? 1.f : 0.f);
    }
  }
}

void InputActionExtensions::SimulateVector2Input(const InputAction& targetAction, std::string_view targetDevice,
                                                 Vec2 value) {
  for (const InputBinding& binding : targetAction.Bindings()) {
    if (binding.IsComposite || binding.IsPartOfComposite) continue;
    if (!InputBindingExtensions::IsForDevice(binding, targetDevice)) continue;
    const auto x = ControlsAt(binding.Path + "/x"), y = ControlsAt(binding.Path + "/y");
    if (x.empty() || y.empty()) continue;  // no stick
    input->Send(x[0].Control, value.x, Time::Real());
    return input->Send(y[0].Control, value.y, Time::Real());
  }
  const int first = FindIndexOfValidCompositeForDevice(targetAction, targetDevice, "2DVector");
  const auto bindings = targetAction.Bindings();
  if (first < 0 || first + 4 > static_cast<int>(bindings.size())) return;
  const float parts[] = {std::max(value.y, 0.f), std::max(-value.y, 0.f), std::max(-value.x, 0.f),
                         std::max(value.x, 0.f)};
  for (int i = 0; i < 4; ++i) Send(bindings[static_cast<std::size_t>(first + i)], parts[i]);  // up, down, left, right
}

void InputActionExtensions::Simulate1DAxisCompositeInput(const InputAction& targetAction, std::string_view targetDevice,
                                                         Composite1DAxisInput axisInput) {
  const int first = FindIndexOfValidCompositeForDevice(targetAction, targetDevice, "1DAxis");
  const auto bindings = targetAction.Bindings();
  if (first < 0 || first + 2 > static_cast<int>(bindings.size())) return;
  for (const InputBinding& part : bindings.subspan(static_cast<std::size_t>(first), 2)) {
    Send(part, part.Name.find("positive") != part.Name.npos ? axisInput.PositiveValue : axisInput.NegativeValue);
  }
}

int InputActionExtensions::FindIndexOfValidCompositeForDevice(const InputAction& action, std::string_view targetDevice,
                                                              std::string_view compositeType) {
  const auto bindings = action.Bindings();
  for (std::size_t i = 0; i + 1 < bindings.size(); ++i) {
    if (bindings[i].Path.find(compositeType) == std::string::npos) continue;
    if (InputBindingExtensions::IsForDevice(bindings[i + 1], targetDevice)) return static_cast<int>(i + 1);
  }
  return -1;
}

std::string_view InputBindingExtensions::ExtractInputControlPathFromBinding(const InputBinding& binding) {
  const std::string_view path = binding.Path;
  const std::size_t start = path.rfind('>') + 2;  // without a ">": from the second character on
  return path.substr(std::min(start, path.size()));
}

bool InputBindingExtensions::IsForDevice(const InputBinding& binding, std::string_view device) {
  return binding.Path.find(device) != std::string::npos;
}

}  // namespace Ostrel::Nembra::GameCore
