#pragma once
#include <string>

#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor {

// Moves an object with a joint of the runner above it, such as a piece of gear.
class WornOnBody final : public Component {
 public:
  static void Describe(TypeBuilder<WornOnBody>& type) { type.Field("Joint", &WornOnBody::Joint_); }
  void OnLateUpdate() override;  // runs after the animation has moved the joint

 private:
  std::string Joint_ = "Spine";  // name of the joint
};

}  // namespace Vantor
