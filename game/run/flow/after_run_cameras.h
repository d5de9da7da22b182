#pragma once
#include "engine/cameras/virtual_camera.h"
#include "game/names.h"

namespace Vantor {

class RunnerPawnExtension;

// Once a run is over, the runner stands on safe ground again and the camera goes round to the face. The game is paused
// by then.
class AfterRunCameras final : public Component {
 public:
  static void Describe(TypeBuilder<AfterRunCameras>& type);
  Routine Show(Ref<RunnerPawnExtension> runner);
  void OnDestroy() override;

 private:
  Ref<VirtualCamera> AroundCamera_, ResultCamera_;
};

}  // namespace Vantor
