#pragma once
#include "engine/cameras/virtual_camera.h"
#include "game/names.h"

namespace Vantor {

class RunnerPawnExtension;

// The picture behind the result of a run: the runner stands on safe ground and looks into the camera. The game is
// paused.
class AfterRunCameras final : public Component {
 public:
  static void Describe(TypeBuilder<AfterRunCameras>& type);
  void Show(RunnerPawnExtension& runner);
  void OnDestroy() override;

 private:
  // CarriedCamera_ shows the runner with the beast that caught him.
  Ref<VirtualCamera> ResultCamera_, CarriedCamera_;
};

}  // namespace Vantor
