/*
 * Registers the camera folder's settings asset and components by name, so that the engine can find
 * these types from text.
 */
#include "engine/data/register.h"
#include "game/runner/camera/camera_settings.h"
#include "game/runner/camera/clamp_camera_position.h"
#include "game/runner/camera/main_camera.h"
#include "game/runner/camera/match_target_position_relative_to_camera.h"
#include "game/runner/camera/runner_camera_controller.h"
#include "game/runner/camera/see_through.h"
#include "game/runner/camera/spawn_runner_pawn_camera.h"
#include "game/runner/camera/trigger_camera.h"

// The specialization stands outside the Vantor namespace because it belongs to a template of
// engine; the using directive inside it lets the types be named without a prefix.
template <>
void engine::RegisterFolder<"game/runner/camera">() {
  using namespace Vantor;
  Register<CameraSettings>("CameraSettings");
  Register<MainCamera>("MainCamera");
  // Its header comes in through runner_camera_controller.h.
  Register<RunnerPawnCamera>("RunnerPawnCamera");
  Register<RunnerCameraController>("RunnerCameraController");
  Register<ClampCameraPosition>("ClampCameraPosition");
  Register<MatchTargetPositionRelativeToCamera>("MatchTargetPositionRelativeToCamera");
  Register<SeeThrough>("SeeThrough");
  Register<TriggerCamera>("TriggerCamera");
  Register<BootableSpawnRunnerPawnCamera>("BootableSpawnRunnerPawnCamera");
}
