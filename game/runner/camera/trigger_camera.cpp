/*
 * Asks the active camera controller to change to the named camera when an object tagged as the
 * player enters the volume; without a controller, or for other objects, nothing happens.
 */
#include "game/runner/camera/trigger_camera.h"

#include "engine/physics/collider.h"
#include "game/runner/camera/runner_camera_controller.h"

namespace Vantor {

void TriggerCamera::Describe(TypeBuilder<TriggerCamera>& type) {
  type.Field("CameraToActivate", &TriggerCamera::CameraToActivate_);
}

void TriggerCamera::OnTriggerEnter(Collider& other) {
  RunnerCameraController* const controller = RunnerCameraController::ActiveInstance();
  if (controller && other.Owner().Tag() == "Player") controller->TransitionToDifferentCamera(CameraToActivate_, true);
}

}  // namespace Vantor
