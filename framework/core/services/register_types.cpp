/*
 * Has the service locator cleaned up before the first scene and again at reset.
 */
#include "engine/data/register.h"
#include "framework/core/services/service_locator.h"

template <>
void engine::RegisterFolder<"framework/core/services">() {
  using Ostrel::Nembra::GameCore::ServiceLocator;
  AtStart(Moment::BeforeFirstScene, ServiceLocator::Cleanup);
  AtReset(ServiceLocator::Cleanup);
}
