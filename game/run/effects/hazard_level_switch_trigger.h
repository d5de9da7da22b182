#pragma once
#include "engine/objects/component.h"
#include "game/damage/hazard_types.h"
#include "game/names.h"

namespace Vantor {

// A trigger on the road. After it hazards build up in the runner at one, two or three times the normal speed, until the
// next such trigger.
class HazardLevelSwitchTrigger final : public Component {
 public:
  static void Describe(TypeBuilder<HazardLevelSwitchTrigger>& type);
  void OnTriggerEnter(Collider& other) override;

 private:
  HazardLevel HazardLevel_ = HazardLevel::Levelx1;
};

}  // namespace Vantor
