/*
 * Plays one state when the component is enabled and another when it is disabled, after checking
 * that the controller has a matching clip.
 */
#include "game/ui/effects/animator_trigger.h"

#include "engine/animation/animator.h"
#include "engine/animation/animator_controller.h"
#include "engine/log/log.h"
#include "engine/objects/scene_object.h"

namespace Vantor::UI {

void AnimatorTrigger::Describe(TypeBuilder<AnimatorTrigger>& type) {
  type.Field("animator", &AnimatorTrigger::animator)
      .Field("targetStateName", &AnimatorTrigger::targetStateName)
      .Field("idleStateName", &AnimatorTrigger::idleStateName);
}

void AnimatorTrigger::OnEnable() {
  // Silent only if both are missing; with just one of them set, the check below fails and the
  // errors are logged.
  if (!animator && targetStateName.empty()) return;
  if (AnimatorExtensions::HasAnimation(animator.Get(), targetStateName)) {
    // OnDisable may have switched the animator off for want of an idle state.
    animator->SetEnabled(true);
    return animator->Play(targetStateName);
  }
  LogError("[Animator trigger] in " + Owner().Name() + " | " + targetStateName + " doesn't exist", this);
  LogError("[Animator trigger] Make sure that the animator has a state called " + targetStateName, this);
}

void AnimatorTrigger::OnDisable() {
  if (!animator) return;
  if (AnimatorExtensions::HasAnimation(animator.Get(), idleStateName)) {
    animator->Play(idleStateName);
  } else {
    animator->SetEnabled(false);
  }
}

// Compares clip names, while the callers pass the name of a state, so both must be the same.
bool AnimatorExtensions::HasAnimation(const Animator* animator, std::string_view clipName) {
  if (!animator || !animator->Controller() || clipName.empty()) return false;
  for (const AnimatorController::Layer& layer : animator->Controller()->Layers) {
    for (const AnimatorController::State& state : layer.States) {
      if (state.Clip && state.Clip->Name() == clipName) return true;
    }
  }
  return false;
}

}  // namespace Vantor::UI
