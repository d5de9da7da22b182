#include "engine/data/register.h"
#include "game/run/hud/ui_timer_widget.h"

template <>
void engine::RegisterFolder<"game/run/hud">() {
  using namespace Vantor::UI;
  Register<UI_TimerWidget>("UI_TimerWidget");
}
