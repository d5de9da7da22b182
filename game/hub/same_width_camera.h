#pragma once
#include <algorithm>
#include <cmath>

#include "engine/cameras/virtual_camera.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/renderer.h"
#include "game/names.h"

namespace Vantor::Hub {

// Where there is less room than on a screen of 9:16, the camera beside this one sees as much from side to side as
// there: on narrower screens, and in what a docked page leaves free of a square window.
class SameWidthCamera final : public CameraExtension {
 public:
  void AfterStage(VirtualCamera&, int stage, CameraState& state, float) override {
    constexpr float Usual = 9.f / 16;
    const Camera* const camera = Camera::Main();
    const float free = camera ? 2 * std::min(camera->Middle.x, 1 - camera->Middle.x) : 1;  // share of the picture
    const float aspect = free * static_cast<float>(renderer->Width()) / static_cast<float>(renderer->Height());
    if (stage != AllStages || aspect >= Usual) return;
    state.FieldOfView = 2 * std::atan(std::tan(state.FieldOfView * ToRadians / 2) * Usual / aspect) / ToRadians;
  }
};

}  // namespace Vantor::Hub
