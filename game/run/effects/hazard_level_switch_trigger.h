#pragma once
#include "engine/objects/component.h"
#include "game/damage/hazard_types.h"
#include "game/names.h"

namespace Vantor {

// A trigger on the road: behind it hazards fill the runner once, twice or three times as fast, until the next one.
class HazardLevelSwitchTrigger final : public Component {
 public:
  static void Describe(TypeBuilder<HazardLevelSwitchTrigger>& type);
  void OnTriggerEnter(Collider& other) override;

 private:
  HazardLevel HazardLevel_ = HazardLevel::Levelx1;
};

}  // namespace Vantor
