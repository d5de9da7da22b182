#pragma once
#include "engine/cameras/impulses.h"
#include "engine/cameras/virtual_camera.h"
#include "engine/rendering/mesh_renderer.h"

namespace samples {

class Runner;

// Where the camera beside it looks: a point that runs along with the runner but takes no part in his haste. It goes
// three quarters of the way into his lane, hardly jumps with him, and sees the next bend before he does.
class RunnerCamera final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<RunnerCamera>& type);
  void OnStart() override;

 private:
  void Follow();
  void Shake();
  void SeeThroughWhatIsPassed();

  engine::Ref<Runner> Runner_;
  engine::Ref<engine::SceneObject> Focus_;  // what the virtual camera follows
  float LaneShare_ = 0.75f;  // of the way to the runner's lane
  float JumpShare_ = 0.3f;  // of the height of his jumps
  float LeadMetres_ = 5;  // by which it turns before him in bends
  float Pitch_ = 12;  // degrees down
  float SpeedView_ = 0.8f;  // degrees of view gained with each metre a second above the start
  float PassedShown_ = 0.25f;  // how much is seen of tall things between him and the camera, 0 to 1
  engine::ImpulseDefinition Jolt_;  // when he hurts himself

  engine::Ref<engine::VirtualCamera> camera_;
  float view_ = 62, startSpeed_ = 0;  // as authored
  float aside_ = 0, asideSpeed_ = 0, height_ = 0, heightSpeed_ = 0;
  std::vector<engine::Ref<engine::MeshRenderer>> passed_;
};

}  // namespace samples
