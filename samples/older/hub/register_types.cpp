#include "engine/data/register.h"
#include "samples/older/hub/daily_weekly_screen.h"

template <>
void engine::RegisterFolder<"samples/older/hub">() {
  using namespace Vantor::UI;
  Register<UI_DailyWeeklyScreen>("UI_DailyWeeklyScreen");
  Register<ViewBlockedVorhold>("ViewBlockedVorhold");
}
