#pragma once
#include "engine/objects/component.h"
#include "engine/rendering/theme.h"

namespace samples {

// Carries its object along the road, and back to the beginning at its end. The light changes where the next land
// begins.
class Journey final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<Journey>& type);
  void OnCreate() override;
  void OnUpdate() override;

 private:
  engine::Ref<engine::Theme> First_, Next_;
  float Border_ = 96, End_ = 145;  // metres
  float Speed_ = 12;  // metres a second
  engine::Vec3 start_{0};
};

}  // namespace samples
