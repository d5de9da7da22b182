/*
 * Limits the camera's sideways place to a window of threshold_ on either side of a centre.
 * AfterStage picks the axis across the road, clamps the new place and moves the window when the
 * yaw changes or the place stops changing.
 */
#include "game/runner/camera/clamp_camera_position.h"

#include <algorithm>
#include <utility>

#include "engine/text/numbers.h"
#include "game/runner/camera/runner_camera_controller.h"

namespace Vantor {

void ClampCameraPosition::Initialize(const RunnerCameraController& cameraControllerRef, float clampThreshold) {
  controller_ = &cameraControllerRef;
  threshold_ = clampThreshold;
  Recentre(0);
}

void ClampCameraPosition::Recentre(float place) {
  least_ = place - threshold_;
  most_ = place + threshold_;
}

void ClampCameraPosition::AfterStage(VirtualCamera& camera, int stage, CameraState& state, float /*seconds*/) {
  if (stage != 0 || !controller_) return;
  const float yaw = EulerDegrees(state.Rotation).y;
  // A yaw of 0 or 180 gives x, and 90 or 270 gives z.
  const int across = RoundToInt(yaw) % 180 == 0 ? 0 : 2;  // index of the axis across the road: x or z
  const float before = camera.State().Position[across];
  if (std::exchange(lastYaw_, yaw) != yaw) Recentre(before);

  float& place = state.Position[across];
  place = std::clamp(place, least_, most_);
  const bool rests = std::exchange(lastPlace_, place) == place;
  // A place held at the edge also counts as resting, so the window can move on after a lane
  // change.
  if (rests && !controller_->IsMaxLaneReached() && !controller_->IsSwitchingLane()) Recentre(before);
}

}  // namespace Vantor
