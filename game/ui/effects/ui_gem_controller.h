#pragma once
#include <vector>

#include "engine/data/event.h"
#include "engine/objects/scene_object.h"
#include "engine/tweens/tween.h"
#include "game/names.h"

namespace Vantor::UI {

// Gems that scatter around a start position and fly to a target.
class UI_GemController final : public Component {
 public:
  static void Describe(TypeBuilder<UI_GemController>& type);

  void PlayAnimation(std::int32_t gemsAmount, RectTransform& from, RectTransform& to);
  void PlayAnimationWithDefaultValues();

 private:
  void Play();
  void Launch(int place);

  Ref<RectTransform> OriginalPosition_, TargetPosition_;
  std::int32_t GemsAmount_ = 10;
  Ref<SceneObject> GemPrefab_;
  std::vector<Ref<SceneObject>> Gems_;
  float InitialRadius_ = 50;  // canvas units around the start
  float InitialDelay_ = 0.5f;  // seconds before the first gem appears
  float AppearDuration_ = 0.3f;  // seconds
  Ease AppearScaleEase_ = Ease::OutBack, AppearPositionEase_ = Ease::OutBack;
  float TravelDuration_ = 1.5f;
  Ease TravelEase_ = Ease::OutBack;
  float DisappearDuration_ = 0.3f;
  Ease DisappearScaleEase_ = Ease::OutBack;
  Event<> OnStartSound_;  // called for each gem when it starts
};

}  // namespace Vantor::UI
