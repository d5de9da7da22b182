/*
 * Lowers the frame rate of a page while nobody touches it. Each update notes fresh input, works
 * out how long ago the last one was, and asks the screen to rest once that exceeds ComesToRest.
 */
#include "game/ui/widgets/resting_page.h"

#include <algorithm>

#include "engine/input/keyboard.h"
#include "engine/input/touchscreen.h"
#include "engine/loop/time.h"
#include "engine/rendering/screen.h"
#include "game/ui/widgets/choosing_input.h"

namespace Vantor::UI {

// Seconds without input until the rate drops, and seconds between two frames then.
static constexpr double ComesToRest = 1, Rest = 0.1;

void RestingPage::OnEnable() { lastTouch_ = Time::Real(); }

void RestingPage::OnUpdate() {
  if (touchscreen && (!touchscreen->Samples().empty() || touchscreen->Wheel() != Vec2(0))) lastTouch_ = Time::Real();
  if (keyboard->AnythingPressed()) lastTouch_ = Time::Real();
  // The later of both times counts: with a touch at 10.0, a press at 10.5 and now 11.2, idle is
  // 0.7 and the page keeps its full rate.
  const double idle = Time::Real() - std::max(lastTouch_, ChoosingInput::Instance().LastPressAt());
  if (screen && idle > ComesToRest) screen->Rest(Rest);
}

}  // namespace Vantor::UI
