#include "game/run/popups/runner_on_page.h"

#include "engine/animation/animator.h"
#include "framework/objects/service_locator.h"
#include "game/runner/spawning/i_chosen_runner.h"

namespace Vantor::UI {

SceneObject* ShowChosenRunner(SceneObject& stage) {
  const auto* const chosen = ServiceLocator::Find<IChosenRunner>();
  const Ref<SceneObject> looks = chosen ? chosen->BodyTemplate() : nullptr;
  SceneObject* const sample = stage.Child(0);
  if (!looks || !sample) return nullptr;
  SceneObject& body = Instantiate(*looks, &stage);
  body.SetLocalPose(sample->LocalPosition(), sample->LocalRotation());
  body.SetLocalScale(sample->LocalScale());
  Destroy(sample);
  if (auto* const animator = body.FindInChildren<Animator>()) {
    animator->Unscaled = true;
    animator->Play("IdleC");
  }
  return &body;
}

}  // namespace Vantor::UI
