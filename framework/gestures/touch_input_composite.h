#pragma once
#include "engine/input/composite.h"
#include "framework/gestures/touch_sample.h"

namespace Ostrel::Nembra::GameCore {

// Makes the touchscreen's first finger the value of an action. Bound as "TouchInput", with one part "TouchPosition".
struct TouchInputComposite final : InputComposite {
  float Magnitude(Parts parts) const override;  // 0 once the finger has lifted, so that nobody hears of that from here
  void Read(Parts parts, const std::type_info& type, void* value) const override;
};

}  // namespace Ostrel::Nembra::GameCore
