#pragma once
#include "engine/objects/component.h"

namespace engine {

// A soft shadow on the ground below its object, which shows where a jump will land.
class GroundShadow final : public Component {
 public:
  static void Describe(TypeBuilder<GroundShadow>& type);
  void OnLateUpdate() override;

  inline static constinit bool AreDrawn = true;  // false: no shadows at all

  void OnRenew(const Component& original) override { TakeFieldsOf(original); }

 private:
  float Radius_ = 0.7f;  // metres, while standing and of usual size; wider and paler above the ground
  float Strength_ = 0.8f;  // 0 to 1
  float Reach_ = 8;  // metres above the ground; higher up there is no shadow
};

}  // namespace engine
