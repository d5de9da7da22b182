#pragma once
#include "engine/cameras/virtual_camera.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/interface.h"
#include "game/ui/framework/screen_fitting.h"

namespace Vantor::Hub {

// Keeps the scene still while the player switches between docked pages: in windows with docked pages, the camera beside
// this component takes the place and direction of another page's camera.
class BesidePageCamera final : public CameraExtension {
 public:
  static void Describe(TypeBuilder<BesidePageCamera>& type) { type.Field("LooksAs", &BesidePageCamera::LooksAs_); }

  void OnCreate() override { place_ = Owner().LocalPosition(); }
  void AfterStage(VirtualCamera&, int stage, CameraState& state, float) override {
    if (stage != AllStages) return;
    const bool isDocked = UI::BesideScene::DocksIn(ui->ScreenSize());
    state.Position = isDocked ? LooksAs_->Position() : Owner().Parent()->WorldPoint(place_);
    if (isDocked) state.Rotation = LooksAs_->Rotation();
  }

 private:
  Ref<SceneObject> LooksAs_;  // the other camera
  Vec3 place_{0};  // as authored, because a virtual camera moves its object
};

}  // namespace Vantor::Hub
