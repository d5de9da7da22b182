#pragma once
#include "engine/objects/component.h"
#include "engine/rendering/particle_system.h"

namespace samples {

// Turns in the air until the runner takes it.
class Coin final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<Coin>& type);
  void OnEnable() override;
  void OnUpdate() override;
  void OnTriggerEnter(engine::Collider& other) override;

 private:
  engine::Ref<engine::SceneObject> Body_;  // what turns and disappears
  engine::Ref<engine::ParticleSystem> Sparkle_;  // when it is taken
  float TurnsPerSecond_ = 0.45f;
};

}  // namespace samples
