#pragma once
#include "engine/math/curve.h"
#include "engine/objects/scene_object.h"
#include "engine/tweens/tween.h"
#include "game/names.h"

namespace Vantor::UI {

enum class TweenAnimationType { Scale };

// Makes something throb.
class UI_PulseAnimation final : public Component {
 public:
  static void Describe(TypeBuilder<UI_PulseAnimation>& type);
  void Play();
  void Stop();
  void ScaleTween();
  void OnStart() override;

 private:
  Ref<SceneObject> ArtContentMainParent_;  // what throbs
  bool PlayOnStart_ = false;
  TweenAnimationType TweenAnimationType_ = TweenAnimationType::Scale;
  Curve AnimationCurve_;  // how each pass goes
  float AnimationDuration_ = 0.3f;  // seconds a pass
  std::int32_t Loops_ = -1;  // -1: without end
  Vec3 MaxScale_{1};  // at the end of a pass
  Tween scaleTween_;
};

}  // namespace Vantor::UI
