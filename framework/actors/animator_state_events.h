#pragma once
#include "engine/animation/animator.h"
#include "engine/data/event.h"
#include "framework/names.h"

// Listed on states of a controller, these raise an event when the state is entered or left, or passes a time.
// AnimatorWrapper passes the events on.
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
  Event<const AnimatorStateInfo&> StateTimeElapsed;  // raised in each frame after NormalizedEventTime
  void OnStateUpdate(Animator&, const AnimatorStateInfo& state, int) override {
    if (state.NormalizedTime > NormalizedEventTime_) StateTimeElapsed(state);
  }

 private:
  float NormalizedEventTime_ = 0;  // passes of the clip after which the event is raised
};

}  // namespace Ostrel::Nembra::GameCore
