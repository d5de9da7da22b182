#include "engine/data/register.h"
#include "game/runner/body/body_forgiveness_map.h"
#include "game/runner/body/runner_body_spring.h"
#include "game/runner/body/runner_pawn_animation_events.h"

template <>
void engine::RegisterFolder<"game/runner/body">() {
  using namespace Ostrel::Nembra::RunnerMode;
  Register<BodyForgivenessMap>("BodyForgivenessMap");
  Register<BodyForgivenessPart>("BodyForgivenessPart");
  Register<RunnerBodySpring>("RunnerBodySpring");
  Register<RunnerPawnAnimationEvents>("RunnerPawnAnimationEvents");
  Register<Vantor::RunnerPawnBodyWrapper>("RunnerPawnBodyWrapper");
}
