/*
 * Registers the step counter and asks the engine to keep both log objects while running.
 */
#include "engine/data/register.h"
#include "framework/utilities/logging/tick_logging.h"

template <>
void engine::RegisterFolder<"framework/utilities/logging">() {
  using namespace Ostrel::Nembra::Utilities;
  Register<PhysicsStepCounter>("PhysicsStepCounter");
  KeepWhileRunning<updateLogs>();
  KeepWhileRunning<fixedStepLogs>();
}
