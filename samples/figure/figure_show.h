#pragma once
#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/cameras/virtual_camera.h"
#include "engine/rendering/theme.h"

namespace samples {

// Plays all moves of a runner, who stays in place while the road below him moves.
class FigureShow final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<FigureShow>& type);

  void OnStart() override;
  void OnUpdate() override;
  void OnLateUpdate() override;

  // Called by the clips.
  void StartRunning() { goal_ = Speed_; }
  void PuffLeft() { Puff("FootL"); }
  void PuffRight() { Puff("FootR"); }

 private:
  engine::Routine Perform();
  engine::Routine Slide();
  void MoveRoad();
  void Fly();
  void MeetObstacles();
  void Jump(float speed, const char* state);
  void Look(int camera);
  void Puff(const char* foot);

  engine::Ref<engine::Theme> Theme_;
  engine::Ref<engine::SceneObject> Road_;  // its children are pieces that repeat
  engine::Ref<engine::Mesh> Dust_;  // the puff of dust at each footstep
  std::vector<engine::Ref<engine::VirtualCamera>> Cameras_;  // cameras in front of the figure, beside it and behind it
  float Speed_ = 9;  // metres a second
  float RoadLength_ = 108;  // metres after which the pieces repeat
  float JumpSpeed_ = 7.6f;  // metres a second upwards
  float Gravity_ = 21;  // metres a second squared

  engine::Animator* animator_ = nullptr;
  engine::RoutineHandle sliding_;
  float speed_ = 0, goal_ = 0;  // metres a second
  float height_ = 0, rising_ = 0;
  int jumps_ = 0;
  bool flipped_ = false;
};

}  // namespace samples
