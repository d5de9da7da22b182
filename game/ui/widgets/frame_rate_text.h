#pragma once
#include "engine/objects/component.h"
#include "framework/debug/smooth_fps_calculator.h"
#include "game/names.h"

namespace Vantor::UI {

// Shows the frame rate in its label.
class FrameRateText final : public Component {
 public:
  static void Describe(TypeBuilder<FrameRateText>&) {}
  void OnUpdate() override;

 private:
  SmoothFpsCalculator fpsCalculator_{4};
  float shown_ = -1;
};

}  // namespace Vantor::UI
