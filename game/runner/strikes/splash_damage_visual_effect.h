#pragma once
#include "engine/math/curve.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor {

// Shows how far a splash reaches: grows, stays, and shrinks again.
class SplashDamageVisualEffect final : public Component {
 public:
  static void Describe(TypeBuilder<SplashDamageVisualEffect>& type);

  // Lasts no longer than its owner, for whom it plays.
  void PlaySplashAnimation(Component* owner, float maxRadius, float growSeconds, float holdSeconds,
                           float shrinkSeconds);

 private:
  Ref<SceneObject> EffectRoot_;  // what changes its size; null: this object
  Curve GrowCurve_ = Curve::EaseInOut(0, 0, 1, 1), ShrinkCurve_ = GrowCurve_;  // share of the way by share of the time
  float EffectScaleFactor_ = 1;  // its size for each metre
};

}  // namespace Vantor
