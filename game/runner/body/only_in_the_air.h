#pragma once
#include "engine/rendering/particle_system.h"
#include "framework/effects/fx.h"
#include "game/names.h"

namespace Vantor {

// Hides the effect of a power, on the same object, while the runner is on the ground: the power works in the air only.
class OnlyInTheAir final : public Component {
 public:
  static void Describe(TypeBuilder<OnlyInTheAir>& type);
  void OnStart() override;
  void OnUpdate() override;
  void OnDisable() override { Show(false); }  // the power's effect returns to its pool

 private:
  void Show(bool on);

  Ref<SceneObject> Thing_;
  Ref<ParticleSystem> Air_;
  Ref<FX> effect_;
  bool isShown_ = false;
};

}  // namespace Vantor
