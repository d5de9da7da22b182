#pragma once
#include "engine/objects/component.h"

namespace engine {

// A soft shadow on whatever lies below its object. It shows where a jump will land.
class GroundShadow final : public Component {
 public:
  static void Describe(TypeBuilder<GroundShadow>& type);
  void OnLateUpdate() override;

  inline static constinit bool AreDrawn = true;  // false: none at all, for whoever looks for what a frame costs

  void OnRenew(const Component& original) override { TakeFieldsOf(original); }

 private:
  float Radius_ = 0.7f;  // metres, while standing and of usual size; wider and paler above the ground
  float Strength_ = 0.8f;  // 0 to 1
  float Reach_ = 8;  // metres: higher up it throws none
};

}  // namespace engine
