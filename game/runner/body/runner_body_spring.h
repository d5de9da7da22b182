#pragma once
#include "engine/objects/component.h"
#include "framework/actors/state_machine.h"

namespace Ostrel::Nembra::RunnerMode {

class RunnerPawn;

// Gives a body weight: it stretches at a jump, is squashed by a landing and turns into each lane change. It only
// follows the runner above it and changes no move. Without a runner the body stays as it is.
class RunnerBodySpring final : public Component {
 public:
  static void Describe(TypeBuilder<RunnerBodySpring>& type);
  void OnStart() override;
  void OnLateUpdate() override;

 private:
  void Stretch(float seconds);
  void TurnAside(float seconds);

  float Turn_ = 1.2f;  // degrees for each metre a second sideways
  float Stiffness_ = 420;  // how fast it springs back into shape

  Ref<RunnerPawn> runner_;
  IState<RunnerPawn>* before_ = nullptr;  // the runner's state in the last frame
  float stretch_ = 0, stretchSpeed_ = 0;  // 0.1 is 10 % longer than at rest
  float sideways_ = 0;  // sideways speed in m/s, smoothed
  Vec3 place_{0};  // the runner's position in the last frame
};

}  // namespace Ostrel::Nembra::RunnerMode
