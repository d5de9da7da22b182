#pragma once
#include "engine/math/curve.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor {

// Shows the reach of splash damage: the effect grows, stays and shrinks again.
class SplashDamageVisualEffect final : public Component {
 public:
  static void Describe(TypeBuilder<SplashDamageVisualEffect>& type);

  // The effect ends at the latest with its owner.
  void PlaySplashAnimation(Component* owner, float maxRadius, float growSeconds, float holdSeconds,
                           float shrinkSeconds);

 private:
  Ref<SceneObject> EffectRoot_;  // the object to scale; null: this one
  // Size during growing and shrinking; both axes from 0 to 1.
  Curve GrowCurve_ = Curve::EaseInOut(0, 0, 1, 1), ShrinkCurve_ = GrowCurve_;
  float EffectScaleFactor_ = 1;  // scale for each metre of reach
};

}  // namespace Vantor
