/*
 * Connects this folder to the engine by registering its force-update types and the hooks that load
 * state at start and drop static state at a reset.
 */
#include "engine/data/register.h"
#include "framework/platform/force_update.h"
#include "framework/platform/locale.h"
#include "framework/platform/localization_bridge.h"
#include "framework/platform/platform_services.h"
#include "framework/platform/runtime_build_version.h"
#include "framework/platform/urls.h"

template <>
void engine::RegisterFolder<"framework/platform">() {
  using namespace Ostrel::Nembra::GameCore;
  using namespace Ostrel::Nembra::Utilities;
  // Loads the version early. Get can still come first, because it calls Initialize itself.
  AtStart(Moment::AfterFirstScene, &RuntimeBuildVersion::Initialize);
  AtReset(&RuntimeBuildVersion::Forget);
  Register<ForceUpdate>("ForceUpdate");
  Register<ForceUpdateData>("ForceUpdateData");
  Register<UIForceUpdate_EngineUI>("UIForceUpdate_EngineUI");
  AtReset(&LocaleManager::Forget);
  AtReset(&UrlHelper::Forget);
  KeepWhileRunning<platformServices>();
  // Static state needs clearing here, or a function set in one session would remain in the next.
  AtReset([] { LocalizationBridge::LocalizeFunc = nullptr; });
}
