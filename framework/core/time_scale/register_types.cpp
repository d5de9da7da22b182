/*
 * Registers the time scale manager's interface and its implementation, each under its own name.
 */
#include "engine/data/register.h"
#include "framework/core/time_scale/time_scale_manager.h"

template <>
void engine::RegisterFolder<"framework/core/time_scale">() {
  using namespace Ostrel::Nembra::GameCore;
  Register<ITimeScaleManager>("ITimeScaleManager");
  Register<TimeScaleManager>("TimeScaleManager");
}
