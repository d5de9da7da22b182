/*
 * Places one object on the line from the camera to another object, at a fixed distance from the
 * camera, on each physics step.
 */
#include "game/runner/camera/match_target_position_relative_to_camera.h"

#include "engine/objects/scene_object.h"

namespace Vantor {

void MatchTargetPositionRelativeToCamera::Describe(TypeBuilder<MatchTargetPositionRelativeToCamera>& type) {
  type.Field("TargetToFollow", &MatchTargetPositionRelativeToCamera::TargetToFollow_)
      .Field("TargetToMove", &MatchTargetPositionRelativeToCamera::TargetToMove_)
      .Field("DistanceFromCamera", &MatchTargetPositionRelativeToCamera::DistanceFromCamera_)
      .Field("AutoLookAt", &MatchTargetPositionRelativeToCamera::AutoLookAt_)
      .Field("Camera", &MatchTargetPositionRelativeToCamera::Camera_);
}

void MatchTargetPositionRelativeToCamera::OnPhysicsStep() {
  // The main camera is looked up again on later steps until one exists, then kept.
  if (!Camera_) Camera_ = engine::Camera::Main();
  if (!Camera_ || !TargetToFollow_ || !TargetToMove_) return;
  const Vec3 eye = Camera_->Owner().Position(), target = TargetToFollow_->Position();
  // With the target 20 metres away and a distance of 5, the object sits a quarter of the way
  // along.
  const Vec3 place = eye + Normalized(target - eye) * DistanceFromCamera_;
  TargetToMove_->SetPosition(place);
  // Equal points would leave no direction to look in.
  if (AutoLookAt_ && target != place) TargetToMove_->SetRotation(LookRotation(target - place));
}

}  // namespace Vantor
