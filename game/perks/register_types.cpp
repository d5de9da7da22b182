#include "engine/data/register.h"
#include "game/perks/power_icon_with_tooltip.h"

template <>
void engine::RegisterFolder<"game/perks">() {
  using namespace Vantor::UI;
  Register<PowerIconWithTooltip>("PowerIconWithTooltip");
}
