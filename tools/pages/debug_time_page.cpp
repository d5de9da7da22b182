#include "framework/effects/time_scale_manager.h"
#include "framework/objects/service_locator.h"
#include "tools/pages/debug_pages.h"

namespace Vantor::Tools {

static void ShowTime(DebugRows& rows) {
  auto& time = Services().TimeScaleManager();  // its debug scale multiplies those of lessons and pauses
  rows.Value(
      "Game speed", {0, 8, 0.25f}, [&] { return time.GetDebugTimeScale(); },
      [&](float speed) { time.SetDebugTimeScale(speed); });
  rows.Button("As designed", [&] { time.SetDebugTimeScale(1); });
}

const DebugPage DebugTimePage{"Time", &ShowTime};

}  // namespace Vantor::Tools
