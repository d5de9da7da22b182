/*
 * Replaces the sample body on a stage by a new one of the chosen runner, which takes over its pose
 * and scale.
 */
#include "game/run/popups/runner_on_page.h"

#include "engine/animation/animator.h"
#include "framework/objects/service_locator.h"
#include "game/runner/spawning/i_chosen_runner.h"

namespace Vantor::UI {

SceneObject& ShowChosenRunner(SceneObject& stage) {
  SceneObject& body = Instantiate(*Services().Resolve<IChosenRunner>().BodyTemplate(), &stage);
  // The new body is already on the stage here, so it must have been added behind the sample.
  SceneObject& sample = *stage.Child(0);
  body.SetLocalPose(sample.LocalPosition(), sample.LocalRotation());
  body.SetLocalScale(sample.LocalScale());
  Destroy(&sample);
  Animator& animator = *body.FindInChildren<Animator>();
  animator.Unscaled = true;
  animator.Play("IdleC");
  return body;
}

}  // namespace Vantor::UI
