#include "engine/data/register.h"
#include "game/account/server_clock.h"
#include "game/account/timer_ui.h"

template <>
void engine::RegisterFolder<"game/account">() {
  using namespace Vantor::Progression;
  using namespace Vantor::UI;
  KeepWhileRunning<serverClock>();
  Register<TimerUI>("TimerUI");
}
