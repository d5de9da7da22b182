#pragma once
#include <string>

#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor {

// Goes with a joint of the runner above it, as whatever the runner wears does.
class WornOnBody final : public Component {
 public:
  static void Describe(TypeBuilder<WornOnBody>& type) { type.Field("Joint", &WornOnBody::Joint_); }
  void OnLateUpdate() override;  // its animation has moved it

 private:
  std::string Joint_ = "Spine";  // by name
};

}  // namespace Vantor
