/*
 * Makes this folder's types known to the engine by name, and passes activeInputActions to
 * KeepWhileRunning.
 */
#include "engine/data/register.h"
#include "game/runner/input/input_actions_instance.h"
#include "game/runner/input/runner_cheats.h"
#include "game/runner/input/runner_pawn_action_response.h"
#include "game/runner/input/runner_pawn_action_sequence.h"
#include "game/runner/input/runner_pawn_actions_latch.h"
#include "game/runner/input/runner_pawn_gesture_settings.h"

template <>
void engine::RegisterFolder<"game/runner/input">() {
  using namespace Ostrel::Nembra::RunnerMode;
  // Needs its namespace spelled out, because RunnerCheats lives in Vantor and the using directive
  // above covers only RunnerMode.
  Register<Vantor::RunnerCheats>("RunnerCheats");
  Register<RunnerPawnActionResponse>("RunnerPawnActionResponse");
  Register<RunnerPawnActionSequence>("RunnerPawnActionSequence");
  Register<RunnerPawnActionsTimeoutSettings>("RunnerPawnActionsTimeoutSettings");
  Register<RunnerPawnGestureSettings>("RunnerPawnGestureSettings");
  KeepWhileRunning<activeInputActions>();
}
