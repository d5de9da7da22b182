#pragma once
#include "engine/math/curve.h"
#include "engine/objects/scene_object.h"
#include "engine/tweens/tween.h"
#include "game/names.h"

namespace Vantor::UI {

enum class TweenAnimationType { Scale };

// Lets an object pulse.
class UI_PulseAnimation final : public Component {
 public:
  static void Describe(TypeBuilder<UI_PulseAnimation>& type);
  void Play();
  void Stop();
  void ScaleTween();
  void OnStart() override;

 private:
  Ref<SceneObject> ArtContentMainParent_;  // the object that pulses
  bool PlayOnStart_ = false;
  TweenAnimationType TweenAnimationType_ = TweenAnimationType::Scale;
  Curve AnimationCurve_;  // easing of a pass; empty: the default
  float AnimationDuration_ = 0.3f;  // seconds a pass
  std::int32_t Loops_ = -1;  // number of passes; -1: endless
  Vec3 MaxScale_{1};  // scale at the end of a pass
  Tween scaleTween_;
};

}  // namespace Vantor::UI
