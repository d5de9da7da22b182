#pragma once
#include "engine/cameras/virtual_camera.h"
#include "game/names.h"

namespace Vantor {

class RunnerCameraController;

// Sits beside the main virtual camera and keeps it from swaying: within a window across the road, which follows only
// when the road turns or the camera has come to rest.
class ClampCameraPosition final : public CameraExtension {
 public:
  // clampThreshold: half of the window's width in metres
  void Initialize(const RunnerCameraController& cameraControllerRef, float clampThreshold);
  void AfterStage(VirtualCamera& camera, int stage, CameraState& state, float seconds) override;

 private:
  void Recentre(float place);

  Ref<const RunnerCameraController> controller_;
  float threshold_ = 0;
  float lastYaw_ = 0;  // degrees
  float lastPlace_ = 0, least_ = 0, most_ = 0;  // metres, in the world
};

}  // namespace Vantor
