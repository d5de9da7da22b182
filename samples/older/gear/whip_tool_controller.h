#pragma once
#include "engine/animation/animator.h"
#include "framework/effects/fx.h"
#include "game/names.h"

namespace Vantor::GearSystem {

// The whip in the runner's hand, with one object for hanging and one for lashing. Data connects it to runner events.
class WhipToolController final : public Component {
 public:
  static void Describe(TypeBuilder<WhipToolController>& type);

  void ActivateWhip(bool activate);
  void ActivateWhipAttack();
  void ActivateFX(Vec3 position);  // plays the effect of a hit

 private:
  void Show(bool lashes, bool hangs);
  Routine Lash();

  Ref<SceneObject> WhipStatic_, WhipAnimated_;
  Ref<Animator> Animator_;
  float AnimationDuration_ = 0.5f;  // seconds
  Ref<FX> FXWhipHit_;
  RoutineHandle lash_;
};

}  // namespace Vantor::GearSystem
