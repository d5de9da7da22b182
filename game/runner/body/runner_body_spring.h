#pragma once
#include "engine/objects/component.h"
#include "framework/actors/state_machine.h"

namespace Ostrel::Nembra::RunnerMode {

class RunnerPawn;

// Makes a body feel its own weight: longer when it takes off, shorter when it lands, and turned into each sidestep. It
// follows the moves of the runner above it, never the other way round. Elsewhere a body stands as it is.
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
  IState<RunnerPawn>* before_ = nullptr;  // the state that it was in
  float stretch_ = 0, stretchSpeed_ = 0;  // share by which it is longer than at rest
  float sideways_ = 0;  // metres a second, softened
  Vec3 place_{0};  // in the last frame
};

}  // namespace Ostrel::Nembra::RunnerMode
