#pragma once
#include "engine/objects/component.h"

namespace engine {

// The scene's sun. The first enabled Light replaces the colour and strength of the sun in Renderer::Surroundings. Shade
// is baked, so turning the object changes nothing.
class Light final : public Component {
 public:
  static void Describe(TypeBuilder<Light>& type);
  engine::Colour Colour{1, 1, 1, 1};
  float Intensity = 1;

  void OnEnable() override;
  void OnDisable() override;
  void OnRenew(const Component& original) override { TakeFieldsOf(original); }
};

}  // namespace engine
