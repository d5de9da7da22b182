/*
 * Registers cameras with the renderer while they are enabled and turns their fields into the view
 * that drawing needs. The renderer's list is also what the search for the main camera walks, so a
 * disabled camera is not found there. Views are built anew at each call from the owner's pose and
 * the renderer's current size, so nothing has to be refreshed after a resize.
 */
#include "engine/rendering/camera.h"

#include "engine/objects/scene_object.h"
#include "engine/rendering/renderer.h"

namespace engine {

static EnumNames<ClearMode> NamesOf(ClearMode) {
  static constexpr std::pair<std::string_view, ClearMode> names[] = {{"Sky", ClearMode::Sky},
                                                                     {"Colour", ClearMode::Colour},
                                                                     {"Depth", ClearMode::Depth},
                                                                     {"Nothing", ClearMode::Nothing}};
  return names;
}

void Camera::Describe(TypeBuilder<Camera>& type) {
  type.Field("FieldOfView", &Camera::FieldOfView)
      .Field("Near", &Camera::Near)
      .Field("Far", &Camera::Far)
      .Field("OrthographicHeight", &Camera::OrthographicHeight)
      .Field("AreaMin", &Camera::AreaMin)
      .Field("AreaMax", &Camera::AreaMax)
      .Field("Middle", &Camera::Middle)
      .Field("Order", &Camera::Order)
      .Field("Layers", &Camera::Layers)
      .Field("Clear", &Camera::Clear)
      .Field("Background", &Camera::Background);
}

Camera* Camera::Main() {
  for (Camera* const camera : renderer->Cameras()) {
    if (!camera->Destroyed() && camera->Owner().Tag() == "MainCamera") return camera;
  }
  return nullptr;
}

void Camera::OnEnable() { renderer->Add(*this); }
void Camera::OnDisable() { renderer->Remove(*this); }

View Camera::View() const {
  const Vec2 area = AreaMax - AreaMin;
  // The area's shape counts, not the window's: the lower half of a 1600 by 800 window gives 1600 /
  // 400 = 4. The minimum of one pixel avoids a division by zero for an empty area.
  const float aspect =
      area.x * static_cast<float>(renderer->Width()) / std::max(area.y * static_cast<float>(renderer->Height()), 1.f);
  return {Owner().Position(), Owner().Rotation(), FieldOfView, aspect, Near, Far, OrthographicHeight, Middle};
}

Vec3 Camera::ScreenPoint(Vec3 world) const {
  const Vec3 inArea = View().ViewportPoint(world);
  // From shares of the area to shares of the screen: with an area from 0.5 to 1, the point 0.5
  // lands at 0.75.
  const Vec2 onScreen = AreaMin + Vec2(inArea) * (AreaMax - AreaMin);
  return {onScreen.x * static_cast<float>(renderer->Width()), onScreen.y * static_cast<float>(renderer->Height()),
          inArea.z};
}

}  // namespace engine
