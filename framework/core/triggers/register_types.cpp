#include "engine/data/register.h"
#include "framework/core/triggers/touch_trigger.h"

template <>
void engine::RegisterFolder<"framework/core/triggers">() {
  Register<Ostrel::Nembra::GameCore::TouchTrigger>("TouchTrigger");
}
