#pragma once
#include "engine/input/composite.h"
#include "framework/gestures/touch_sample.h"

namespace Ostrel::Nembra::GameCore {

// Gives an action the touchscreen's first finger as its value. Bound as "TouchInput", with one part "TouchPosition".
struct TouchInputComposite final : InputComposite {
  // 0 once the finger has lifted, so the action does not report the lifting.
  float Magnitude(Parts parts) const override;
  void Read(Parts parts, const std::type_info& type, void* value) const override;
};

}  // namespace Ostrel::Nembra::GameCore
