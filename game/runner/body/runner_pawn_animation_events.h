#pragma once
#include "engine/data/event.h"
#include "framework/actors/animator_wrapper.h"

namespace Ostrel::Nembra::RunnerMode {

// Beside the animator of a runner's body: tells what happens in its clips, which call these operations by name.
class RunnerPawnAnimationEvents final : public Component {
 public:
  static void Describe(TypeBuilder<RunnerPawnAnimationEvents>& type);

  Event<> LeftFootDown, RightFootDown;
  Event<> JukeImpactLeft, JukeImpactRight, AirJukeImpactLeft, AirJukeImpactRight;  // a sidestep has come to its end
  Event<> RunStartIntro;  // sets off from the hub
  Event<> RunStartRelicGrab;

  void SetRunnerAnimatorWrapper(AnimatorWrapper* wrapper) { AnimatorWrapper_ = wrapper; }
  void ClearEvents();

  void ANIM_LeftFootDown() { TellFoot(LeftFootDown); }
  void ANIM_RightFootDown() { TellFoot(RightFootDown); }
  void ANIM_JukeImpactLeft() { JukeImpactLeft(); }
  void ANIM_JukeImpactRight() { JukeImpactRight(); }
  void ANIM_AirJukeImpactLeft() { AirJukeImpactLeft(); }
  void ANIM_AirJukeImpactRight() { AirJukeImpactRight(); }
  void ANIM_IntroRunStart() { RunStartIntro(); }
  void ANIM_RelicGrab() { RunStartRelicGrab(); }

 private:
  void TellFoot(const Event<>& event);

  Ref<AnimatorWrapper> AnimatorWrapper_;  // empty: the one on this object
};

}  // namespace Ostrel::Nembra::RunnerMode
