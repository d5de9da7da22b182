#include "engine/ui/body_view.h"

#include <algorithm>
#include <bit>

#include "engine/objects/world.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/renderer.h"

namespace engine {

static constexpr float Depth = 2000;  // canvas units by which bodies may reach to the front and to the back

static void MoveToInterface(SceneObject& object) {
  if (object.Layer() != Layer::Interface) object.SetLayer(Layer::Interface);
  object.EachChild(MoveToInterface);
}

void BodyView::OnCreate() {
  constexpr float Apart = 8 * Depth;  // far enough also on small screens, where a canvas unit is half a pixel
  depth_ = std::min(63, std::countr_one(takenDepths));
  takenDepths |= 1ull << depth_;
  Owner().SetLocalPosition({Vec2(Owner().LocalPosition()), Apart * static_cast<float>(depth_)});
  camera_ = &world->Create("Camera", &Owner()).Add<Camera>([](Camera& camera) {
    camera.Clear = ClearMode::Depth;
    camera.Layers = 1u << Layer::Interface;
    camera.Near = -Depth;
    camera.Far = Depth;
    camera.Order = INT32_MAX;  // until Show sets the canvas's order
    camera.SetEnabled(false);
  });
}

void BodyView::OnDestroy() { takenDepths &= ~(1ull << depth_); }

void BodyView::HideFromWorld() { MoveToInterface(Owner()); }

void BodyView::Show(const Rect& place, Vec2 screen, int order, float alpha) {
  if (!camera_) return;
  camera_->SetEnabled(alpha > 0.5f && place.Width() > 0 && place.Height() > 0);
  if (!camera_->Enabled()) return;
  camera_->Owner().SetPose({place.Centre(), Owner().Position().z}, NoRotation);
  camera_->OrthographicHeight = place.Height();
  camera_->AreaMin = place.Min / screen;
  camera_->AreaMax = place.Max / screen;
  if (camera_->Order == order) return;
  renderer->Remove(*camera_);
  camera_->Order = order;
  renderer->Add(*camera_);
}

}  // namespace engine
