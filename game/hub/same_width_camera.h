#pragma once
#include <cmath>

#include "engine/cameras/virtual_camera.h"
#include "engine/rendering/renderer.h"
#include "game/names.h"

namespace Vantor::Hub {

// On screens narrower than 9:16 a camera with this beside it sees as much from side to side as there: nobody who stands
// beside the runner is cut off.
class SameWidthCamera final : public CameraExtension {
 public:
  void AfterStage(VirtualCamera&, int stage, CameraState& state, float) override {
    constexpr float Usual = 9.f / 16;
    const float aspect = static_cast<float>(renderer->Width()) / static_cast<float>(renderer->Height());
    if (stage != AllStages || aspect >= Usual) return;
    state.FieldOfView = 2 * std::atan(std::tan(state.FieldOfView * ToRadians / 2) * Usual / aspect) / ToRadians;
  }
};

}  // namespace Vantor::Hub
