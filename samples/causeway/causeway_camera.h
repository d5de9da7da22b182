// Stand-in until the runner's own camera stands.
#pragma once
#include "engine/cameras/virtual_camera.h"
#include "samples/causeway/causeway_run.h"

namespace Vantor {

// Moves what the camera beside it follows: along with the runner, most of the way into the lane, and calm in jumps.
class CausewayCamera final : public Component {
 public:
  static void Describe(TypeBuilder<CausewayCamera>& type);
  void OnStart() override { StartRoutine(Follow()); }

 private:
  Routine Follow();
  void FollowRunner(const RunnerPawn& runner, float seconds);

  Ref<CausewayRun> Run_;
  Ref<SceneObject> Focus_;
  float Pitch_ = 12;  // degrees down
  float JumpShare_ = 0.25f;  // of the height above the road

  Ref<const RunnerPawn> followed_;
  Vec3 heading_{0}, headingSpeed_{0};
  float height_ = 0, heightSpeed_ = 0;
};

}  // namespace Vantor
