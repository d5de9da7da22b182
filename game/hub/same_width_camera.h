#pragma once
#include <algorithm>
#include <cmath>

#include "engine/cameras/virtual_camera.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/renderer.h"
#include "game/names.h"

namespace Vantor::Hub {

// On screens narrower than 9:16 the camera beside this component widens its view until as much is visible from side to
// side as at 9:16. The same goes for the free part of a square window beside a docked page.
class SameWidthCamera final : public CameraExtension {
 public:
  void AfterStage(VirtualCamera&, int stage, CameraState& state, float) override {
    constexpr float Usual = 9.f / 16;
    const Camera* const camera = Camera::Main();
    // Free share of the window's width.
    const float free = camera ? 2 * std::min(camera->Middle.x, 1 - camera->Middle.x) : 1;
    const float aspect = free * static_cast<float>(renderer->Width()) / static_cast<float>(renderer->Height());
    if (stage != AllStages || aspect >= Usual) return;
    state.FieldOfView = 2 * std::atan(std::tan(state.FieldOfView * ToRadians / 2) * Usual / aspect) / ToRadians;
  }
};

}  // namespace Vantor::Hub
