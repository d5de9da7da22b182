#pragma once
#include "engine/animation/animator.h"
#include "engine/data/event.h"
#include "framework/names.h"

// Sit on states of a controller and tell what happens to them. The AnimatorWrapper passes it on.
namespace Ostrel::Nembra::GameCore {

class AnimatorStateEnterEvent final : public StateBehaviour {
 public:
  Event<const AnimatorStateInfo&> StateEntered;
  void OnStateEnter(Animator&, const AnimatorStateInfo& state, int) override { StateEntered(state); }
};

class AnimatorStateExitEvent final : public StateBehaviour {
 public:
  Event<const AnimatorStateInfo&> StateExited;
  void OnStateExit(Animator&, const AnimatorStateInfo& state, int) override { StateExited(state); }
};

class AnimatorStateTimeEvent final : public StateBehaviour {
 public:
  static void Describe(TypeBuilder<AnimatorStateTimeEvent>& type) {
    type.Field("NormalizedEventTime", &AnimatorStateTimeEvent::NormalizedEventTime_);
  }
  Event<const AnimatorStateInfo&> StateTimeElapsed;  // in each frame once that time is past
  void OnStateUpdate(Animator&, const AnimatorStateInfo& state, int) override {
    if (state.NormalizedTime > NormalizedEventTime_) StateTimeElapsed(state);
  }

 private:
  float NormalizedEventTime_ = 0;  // the normalized time that this state will raise an event
};

}  // namespace Ostrel::Nembra::GameCore
