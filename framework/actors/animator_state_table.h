#pragma once
#include <deque>
#include <string_view>

#include "framework/actors/animator_names.h"

namespace engine {
class AnimatorController;
}

namespace Ostrel::Nembra::GameCore {

// The states of one controller by name. Derived tables have a member for each, and learn from the controller's file
// which states lead to it.
//   const AnimatorControllerState& Fall = Add("BaseLayer.Jump.Fall");
class AnimatorStateTable {
 public:
  AnimatorStateTable(const AnimatorStateTable&) = delete;
  const std::deque<AnimatorControllerState>& AllStates() const { return states_; }

 protected:
  explicit AnimatorStateTable(std::string_view controller);  // its address
  const AnimatorControllerState& Add(std::string_view fullPath);  // one that the controller lacks is logged

 private:
  bool FindSources(std::string_view fullPath, std::vector<std::string>& sources) const;

  Ref<const AnimatorController> controller_;
  std::deque<AnimatorControllerState> states_;  // members refer to them
};

}  // namespace Ostrel::Nembra::GameCore
