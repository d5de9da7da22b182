/*
 * Passes the touchscreen's first finger to an input action as a TouchSample. Magnitude and Read
 * share one check: a touchscreen exists and the first part is a touch position.
 */
#include "framework/gestures/touch_input_composite.h"

#include "engine/log/log.h"
#include "engine/loop/time.h"

namespace Ostrel::Nembra::GameCore {

static bool ReadsTouchscreen(InputComposite::Parts parts) {
  return touchscreen && !parts.empty() && parts[0].Has(Control::TouchPosition);
}

float TouchInputComposite::Magnitude(Parts parts) const {
  return ReadsTouchscreen(parts) && touchscreen->Primary().Down() ? 1.f : 0.f;
}

void TouchInputComposite::Read(Parts parts, const std::type_info& type, void* value) const {
  // The cast below is valid only for exactly this type, so a value of another type stays
  // untouched.
  if (type != typeid(TouchSample)) return;
  auto& sample = *static_cast<TouchSample*>(value);
  if (ReadsTouchscreen(parts)) {
    const Touch& touch = touchscreen->Primary();
    sample = TouchSample(touch.Id, touch.Phase, Time::Real(), touch.Position, touchscreen->DotsPerInch(), false);
    return;
  }
  static bool isLogged = false;
  // The exchange returns the former flag, so only the first call logs.
  if (!std::exchange(isLogged, true)) {
    Log("Touch screen input is expected for touch inputs. This message will not display again.");
  }
  sample = TouchSample(-1, TouchPhase::None, -1, Vec2(0), true);
}

}  // namespace Ostrel::Nembra::GameCore
