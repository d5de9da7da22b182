#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "engine/errors/errors.h"
#include "engine/input/actions.h"
#include "engine/text/format.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// The keys, sticks and touches of one part of the game, as code sees them. Sub-classes name the actions.
class InputActionsCollection : public Object {
 public:
  const std::string& Name() const final { return actions_->Name(); }
  void Enable() { actions_->Enable(); }
  void Disable() { actions_->Disable(); }

 protected:
  explicit InputActionsCollection(std::string_view address);  // takes a copy of that file
  InputAction& Find(std::string_view map, std::string_view action) const { return actions_->Map(map).Action(action); }

 private:
  Owned<InputActions> actions_;
};

// Switches a collection on for as long as more have asked for it than against it: a pause, the console and the end of a
// run may overlap.
class InputActionsInstance {
 public:
  explicit InputActionsInstance(Owned<InputActionsCollection> inputActions) : InputActions_(std::move(inputActions)) {}

  InputActionsCollection* InputActions() const { return InputActions_.get(); }  // null once disposed
  void RequestEnableActions();
  bool RequestDisableActions();  // false when all who had asked for it are gone: that changes nothing
  void Dispose() { InputActions_.reset(); }

 private:
  Owned<InputActionsCollection> InputActions_;
  int EnableActionsRequests_ = 0;
};

inline constinit std::vector<std::shared_ptr<InputActionsInstance>>* activeInputActions = nullptr;

// Where everybody finds the collections in use, one of each kind, and the one switch for all that the player can do.
// Who switches off switches on again.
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
  static void Clear();  // ends them all
};

}  // namespace Ostrel::Nembra::RunnerMode
