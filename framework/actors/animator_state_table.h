#pragma once
#include <deque>
#include <string_view>

#include "framework/actors/animator_names.h"

namespace engine {
class AnimatorController;
}

namespace Ostrel::Nembra::GameCore {

// The states of one controller by name. A derived table has a member for each. The table reads from the controller's
// file which states lead to it.
//   const AnimatorControllerState& Fall = Add("BaseLayer.Jump.Fall");
class AnimatorStateTable {
 public:
  AnimatorStateTable(const AnimatorStateTable&) = delete;
  const std::deque<AnimatorControllerState>& AllStates() const { return states_; }

 protected:
  explicit AnimatorStateTable(std::string_view controller);  // `controller`: the address of its file
  const AnimatorControllerState& Add(std::string_view fullPath);  // logs an error when the controller has no such state

 private:
  bool FindSources(std::string_view fullPath, std::vector<std::string>& sources) const;

  Ref<const AnimatorController> controller_;
  std::deque<AnimatorControllerState> states_;  // a deque, since members refer to its elements
};

}  // namespace Ostrel::Nembra::GameCore
