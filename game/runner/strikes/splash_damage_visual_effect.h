#pragma once
#include "engine/math/curve.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor {

// Shows the reach of a splash: grows, stays, and shrinks again.
class SplashDamageVisualEffect final : public Component {
 public:
  static void Describe(TypeBuilder<SplashDamageVisualEffect>& type);

  // Ends with its owner at the latest.
  void PlaySplashAnimation(Component* owner, float maxRadius, float growSeconds, float holdSeconds,
                           float shrinkSeconds);

 private:
  Ref<SceneObject> EffectRoot_;  // the object to scale; null: this one
  Curve GrowCurve_ = Curve::EaseInOut(0, 0, 1, 1), ShrinkCurve_ = GrowCurve_;  // share of the way by share of the time
  float EffectScaleFactor_ = 1;  // scale for each metre of reach
};

}  // namespace Vantor
