#pragma once
#include <string>

#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor {

// A place on the road from which the runner is filmed by another camera. Sits on a trigger volume.
class TriggerCamera final : public Component {
 public:
  static void Describe(TypeBuilder<TriggerCamera>& type);
  void OnTriggerEnter(Collider& other) override;

 private:
  std::string CameraToActivate_;  // the name of a preset or rig camera of the CameraSettings
};

}  // namespace Vantor
