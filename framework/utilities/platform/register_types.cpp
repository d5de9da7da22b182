/*
 * Registers the types of the forced update, makes the locale manager forget its state on reset and
 * asks the engine to keep the platform services while running.
 */
#include "engine/data/register.h"
#include "framework/utilities/platform/force_update.h"
#include "framework/utilities/platform/locale.h"
#include "framework/utilities/platform/platform_services.h"

template <>
void engine::RegisterFolder<"framework/utilities/platform">() {
  using namespace Ostrel::Nembra::Utilities;
  Register<ForceUpdate>("ForceUpdate");
  Register<ForceUpdateData>("ForceUpdateData");
  Register<UIForceUpdate_EngineUI>("UIForceUpdate_EngineUI");
  AtReset(&LocaleManager::Forget);
  KeepWhileRunning<platformServices>();
}
