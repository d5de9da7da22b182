#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "engine/errors/errors.h"
#include "engine/input/actions.h"
#include "engine/text/format.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// The input actions of one part of the game. Sub-classes give each action a name in code.
class InputActionsCollection : public Object {
 public:
  const std::string& Name() const final { return actions_->Name(); }
  void Enable() { actions_->Enable(); }
  void Disable() { actions_->Disable(); }
  engine::InputActions& Actions() const { return *actions_; }

  // The first action of that name or id, or of "Map/Name". Without one null, or NotFound if throwIfNotFound.
  InputAction* FindAction(std::string_view nameOrId, bool throwIfNotFound = false) const;
  bool Contains(const InputAction& action) const;
  std::vector<InputBinding> Bindings() const;
  // The number, among those of its action, of the first binding with all texts that the mask has. -1 without one.
  int FindBinding(const InputBinding& bindingMask, InputAction*& action) const;

 protected:
  explicit InputActionsCollection(std::string_view address);  // address of an InputActions asset, which is copied
  InputAction& Find(std::string_view map, std::string_view action) const { return actions_->Map(map).Action(action); }

 private:
  std::vector<InputAction*> All() const;

  Owned<InputActions> actions_;
};

// Counts requests to enable and disable a collection, since a pause, the console and the end of a run may overlap. The
// collection is enabled while the count is above 0.
class InputActionsInstance {
 public:
  explicit InputActionsInstance(Owned<InputActionsCollection> inputActions) : InputActions_(std::move(inputActions)) {}

  InputActionsCollection* InputActions() const { return InputActions_.get(); }  // null after Dispose
  void RequestEnableActions();
  bool RequestDisableActions();  // returns false if the count was 0 already
  void Dispose() { InputActions_.reset(); }

 private:
  Owned<InputActionsCollection> InputActions_;
  int EnableActionsRequests_ = 0;
};

inline constinit std::vector<std::shared_ptr<InputActionsInstance>>* activeInputActions = nullptr;

// The collections in use, one of each type, and one switch for all of them. Each RequestDisableActions needs a
// RequestEnableActions later.
class ActiveInputActionsInstances {
 public:
  static void Register(std::shared_ptr<InputActionsInstance> actionsInstance);
  template <class T>
  static T& GetActionsCollectionOfType() {
    for (const auto& instance : *activeInputActions) {
      if (T* found = dynamic_cast<T*>(instance->InputActions())) return *found;
    }
    throw InvalidArgument(Format("Could not find an active {0} with an actions collection of type {1}",
                                 "InputActionsInstance", T::TypeName));
  }
  static void RequestEnableActions();
  static void RequestDisableActions();
  static void Clear();  // disables and forgets all of them
};

}  // namespace Ostrel::Nembra::RunnerMode
