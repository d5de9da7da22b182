/*
 * Puts the folder's classes on the engine's register, and one static function beside them, when
 * RegisterFolder is called for "game/run/flow". The strings repeat the C++ names but are not
 * checked against them: a renamed class keeps its old string until it is changed here too.
 */
#include "engine/data/register.h"
#include "framework/events/static_functions.h"
#include "game/run/flow/after_run_cameras.h"
#include "game/run/flow/end_of_run_config.h"
#include "game/run/flow/game_state_manager.h"
#include "game/run/flow/junction_reporter.h"
#include "game/run/flow/play_mode_animation_tool_game_lifetime.h"
#include "game/run/flow/runner_game_lifetime.h"
#include "game/run/flow/runner_game_settings.h"
#include "game/run/flow/runner_rendering.h"
#include "game/run/flow/set_time_scale_response.h"

template <>
void engine::RegisterFolder<"game/run/flow">() {
  using namespace Vantor;
  Register<AfterRunCameras>("AfterRunCameras");
  Register<EndOfRunConfig>("EndOfRunConfig");
  Register<GameStateManager>("GameStateManager");
  Register<JunctionReporter>("JunctionReporter");
  Register<LoadConfigBootStep>("LoadConfigBootStep");
  Register<PlayModeAnimationToolGameLifetime>("PlayModeAnimationToolGameLifetime");
  Register<RendererSetup>("RendererSetup");
  Register<RunnerGameLifetime>("RunnerGameLifetime");
  Register<RunnerGameSettings>("RunnerGameSettings");
  Register<RunnerRendering>("RunnerRendering");
  Register<SetTimeScaleResponse>("SetTimeScaleResponse");
  // Unlike the classes above, the function goes by a type name that includes its namespace; the
  // compiler checks the pointer, not these strings.
  NameStaticFunction("Run", "Vantor.RunnerGameLifetime", "OnEnterTutorialTrigger",
                     &RunnerGameLifetime::OnEnterTutorialTrigger);
}
