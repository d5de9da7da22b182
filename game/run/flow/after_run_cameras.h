#pragma once
#include "engine/cameras/virtual_camera.h"
#include "game/names.h"

namespace Vantor {

class RunnerPawnExtension;

// Once a run is over, the runner stands on safe ground again and turns to the camera. The game is paused by then.
class AfterRunCameras final : public Component {
 public:
  static void Describe(TypeBuilder<AfterRunCameras>& type);
  void Show(RunnerPawnExtension& runner);
  void OnDestroy() override;

 private:
  Ref<VirtualCamera> ResultCamera_;
};

}  // namespace Vantor
