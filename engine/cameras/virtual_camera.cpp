/*
 * Computes a virtual camera's state for a frame. Compute starts from the object's own position and
 * rotation, passes one CameraState through the stages in order, lets the extensions change it
 * after each, and stores the result for State. Enabling and disabling keep the camera's entry in
 * the rig's list.
 */
#include "engine/cameras/virtual_camera.h"

#include "engine/cameras/camera_rig.h"
#include "engine/cameras/target_group.h"
#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"

namespace engine {

void VirtualCamera::Describe(TypeBuilder<VirtualCamera>& type) {
  type.Field("FieldOfView", &VirtualCamera::FieldOfView)
      .Field("Priority", &VirtualCamera::Priority)
      .Field("Follow", &VirtualCamera::Follow)
      .Field("LookAt", &VirtualCamera::LookAt)
      .Field("Stages", &VirtualCamera::Stages);
}

void VirtualCamera::OnEnable() { cameraRig->cameras_.push_back(this); }
void VirtualCamera::OnDisable() { std::erase(cameraRig->cameras_, Ref<VirtualCamera>(this)); }

void VirtualCamera::Reset() {
  for (const auto& stage : Stages) stage->Reset();
  // No real frame has this number, so Compute works again even if it already ran in this frame.
  lastComputedFrame_ = ~0ull;
}

void VirtualCamera::FindExtensions() {
  extensions_.clear();
  for (Component* component : Owner().Components()) {
    if (auto* extension = As<CameraExtension>(*component); extension && component->ActiveAndEnabled()) {
      extensions_.push_back(extension);
    }
  }
}

void VirtualCamera::Compute(float seconds) {
  if (std::exchange(lastComputedFrame_, Time::Frame()) == Time::Frame()) return;
  FindExtensions();
  for (const Ref<SceneObject>& target : {Follow, LookAt}) {
    // The group must move first, because the stages read its position and radius.
    if (auto* group = target ? target->Find<TargetGroup>() : nullptr) group->Place();
  }
  CameraState state{.Position = Owner().Position(), .Rotation = Owner().Rotation(), .FieldOfView = FieldOfView};
  bool looks = static_cast<bool>(LookAt);
  const auto look = [&] {
    if (std::exchange(looks, false)) state.Rotation = LookRotation(LookAt->Position() - state.Position);
  };
  for (std::size_t i = 0; i < Stages.size(); ++i) {
    // The camera turns before the first stage that does not place it, so that stage works with the
    // final view. It turns only once, even if a placing stage follows.
    if (!Stages[i]->Places()) look();
    Stages[i]->Move(*this, state, seconds);
    Extend(static_cast<int>(i), state, seconds);
  }
  look();
  Extend(CameraExtension::AllStages, state, seconds);
  state_ = state;
  Owner().SetPosition(state.Position);  // children of a virtual camera move with it
  // Without LookAt the object keeps its own rotation, from which the next frame starts.
  if (LookAt) Owner().SetRotation(state.Rotation);
}

void VirtualCamera::Extend(int stage, CameraState& state, float seconds) {
  for (CameraExtension* extension : extensions_) extension->AfterStage(*this, stage, state, seconds);
}

}  // namespace engine
