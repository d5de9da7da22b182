/*
 * Looks up actions and bindings in a private copy of an input asset, and switches whole
 * collections on and off by counting requests. ActiveInputActionsInstances passes each request on
 * to every registered instance, and each instance keeps its own count. The shared list is reached
 * through activeInputActions, which must point to a list before any of these functions run.
 */
#include "game/runner/input/input_actions_instance.h"

#include <algorithm>

#include "engine/data/assets.h"

namespace Ostrel::Nembra::RunnerMode {

InputActionsCollection::InputActionsCollection(std::string_view address) {
  const auto* authored = assets->Find<InputActions>(address);
  // Throws from the constructor, so the other methods can rely on actions_.
  if (!authored) throw NotFound(Format("There are no input actions \"{0}\"", address));
  actions_ = Copy(*authored);
}

std::vector<InputAction*> InputActionsCollection::All() const {
  std::vector<InputAction*> all;
  for (const auto& map : actions_->Maps()) {
    for (const auto& action : map->Actions()) all.push_back(action.get());
  }
  return all;
}

// Maps are searched in order, so a plain name that two maps share gives the action of the first;
// "Map/Name" tells them apart.
InputAction* InputActionsCollection::FindAction(std::string_view nameOrId, bool throwIfNotFound) const {
  for (const auto& map : actions_->Maps()) {
    for (const auto& action : map->Actions()) {
      const bool isIt = nameOrId == action->Name() || nameOrId == map->Name() + "/" + action->Name();
      // Without the check for empty text, an empty search would match an action that has an empty
      // id.
      if (isIt || (!nameOrId.empty() && nameOrId == action->Id())) return action.get();
    }
  }
  if (throwIfNotFound) throw NotFound(Format("There is no action \"{0}\" in {1}", nameOrId, Name()));
  return nullptr;
}

bool InputActionsCollection::Contains(const InputAction& action) const {
  // Compares addresses: an action of the same name in the asset or in another copy is not
  // contained.
  return std::ranges::count(All(), &action) > 0;
}

std::vector<InputBinding> InputActionsCollection::Bindings() const {
  std::vector<InputBinding> bindings;
  for (const InputAction* const action : All()) {
    bindings.insert(bindings.end(), action->Bindings().begin(), action->Bindings().end());
  }
  return bindings;
}

int InputActionsCollection::FindBinding(const InputBinding& bindingMask, InputAction*& action) const {
  for (InputAction* const candidate : All()) {
    const auto bindings = candidate->Bindings();
    const auto found =
        std::ranges::find_if(bindings, [&](const InputBinding& binding) { return binding.Fits(bindingMask); });
    if (found == bindings.end()) continue;
    action = candidate;
    // Counted within the action, not within the list from Bindings: a match on its third binding
    // gives 2.
    return static_cast<int>(found - bindings.begin());
  }
  action = nullptr;
  return -1;
}

void InputActionsInstance::RequestEnableActions() {
  // Only the step from 0 to 1 enables. After two requests to enable and one to disable the count
  // is 1, and the actions stay on.
  if (++EnableActionsRequests_ == 1 && InputActions_) InputActions_->Enable();
}

bool InputActionsInstance::RequestDisableActions() {
  // The count never goes below 0, so a surplus request to disable can't cancel a later one to
  // enable.
  if (EnableActionsRequests_ == 0) return false;
  if (--EnableActionsRequests_ == 0 && InputActions_) InputActions_->Disable();
  return true;
}

void ActiveInputActionsInstances::Register(std::shared_ptr<InputActionsInstance> actionsInstance) {
  if (!actionsInstance) throw InvalidArgument("There are no input actions to register");
  const std::string& name = actionsInstance->InputActions()->Name();
  // Collections are told apart by name, so both instances must still have theirs and not be
  // disposed. A new instance starts with its own count and has no part in earlier requests to the
  // whole list.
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
  // The list is emptied before the first Dispose, so it never holds a disposed instance here.
  // Others who share an instance keep it, but its InputActions is null from then on.
  for (const auto& instance : std::exchange(*activeInputActions, {})) instance->Dispose();
}

}  // namespace Ostrel::Nembra::RunnerMode
