#pragma once
#include "engine/data/event.h"
#include "framework/actors/animator_wrapper.h"

namespace Ostrel::Nembra::RunnerMode {

// Events of the clips of a runner's body, which call these operations by name. On the animator's object.
class RunnerPawnAnimationEvents final : public Component {
 public:
  static void Describe(TypeBuilder<RunnerPawnAnimationEvents>& type);

  Event<> LeftFootDown, RightFootDown;
  Event<> JukeImpactLeft, JukeImpactRight, AirJukeImpactLeft, AirJukeImpactRight;  // raised at the end of a lane change
  Event<> RunStartIntro;  // raised at the start from the hub
  Event<> RunStartRelicGrab;

  void SetRunnerAnimatorWrapper(AnimatorWrapper* wrapper) { AnimatorWrapper_ = wrapper; }
  void ClearEvents();

  void ANIM_LeftFootDown() { RaiseFootstep(LeftFootDown); }
  void ANIM_RightFootDown() { RaiseFootstep(RightFootDown); }
  void ANIM_JukeImpactLeft() { JukeImpactLeft(); }
  void ANIM_JukeImpactRight() { JukeImpactRight(); }
  void ANIM_AirJukeImpactLeft() { AirJukeImpactLeft(); }
  void ANIM_AirJukeImpactRight() { AirJukeImpactRight(); }
  void ANIM_IntroRunStart() { RunStartIntro(); }
  void ANIM_RelicGrab() { RunStartRelicGrab(); }

 private:
  void RaiseFootstep(const Event<>& event);

  Ref<AnimatorWrapper> AnimatorWrapper_;  // empty: the one on the same object
};

}  // namespace Ostrel::Nembra::RunnerMode
