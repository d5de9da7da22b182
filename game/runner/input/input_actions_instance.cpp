#include "game/runner/input/input_actions_instance.h"

#include <algorithm>

#include "engine/data/assets.h"

namespace Ostrel::Nembra::RunnerMode {

InputActionsCollection::InputActionsCollection(std::string_view address) {
  const auto* authored = assets->Find<InputActions>(address);
  if (!authored) throw NotFound(Format("There are no input actions \"{0}\"", address));
  actions_ = Copy(*authored);
}

void InputActionsInstance::RequestEnableActions() {
  if (++EnableActionsRequests_ == 1 && InputActions_) InputActions_->Enable();
}

bool InputActionsInstance::RequestDisableActions() {
  if (EnableActionsRequests_ == 0) return false;
  if (--EnableActionsRequests_ == 0 && InputActions_) InputActions_->Disable();
  return true;
}

void ActiveInputActionsInstances::Register(std::shared_ptr<InputActionsInstance> actionsInstance) {
  if (!actionsInstance) throw InvalidArgument("There are no input actions to register");
  const std::string& name = actionsInstance->InputActions()->Name();
  const auto same = [&](const auto& other) { return other->InputActions()->Name() == name; };
  if (std::ranges::any_of(*activeInputActions, same)) {
    throw InvalidArgument("Could not add " + name +
                          " to ActiveInputActionsInstances. Only one instance of each input actions type may be active "
                          "at a time");
  }
  activeInputActions->push_back(std::move(actionsInstance));
}

void ActiveInputActionsInstances::RequestEnableActions() {
  for (const auto& instance : *activeInputActions) instance->RequestEnableActions();
}

void ActiveInputActionsInstances::RequestDisableActions() {
  for (const auto& instance : *activeInputActions) instance->RequestDisableActions();
}

void ActiveInputActionsInstances::Clear() {
  for (const auto& instance : std::exchange(*activeInputActions, {})) instance->Dispose();
}

}  // namespace Ostrel::Nembra::RunnerMode
