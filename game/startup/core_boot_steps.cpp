#include "game/startup/core_boot_steps.h"

#include "engine/log/log.h"
#include "engine/rendering/renderer.h"
#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "framework/boot/application_lifetime.h"
#include "framework/boot/scene_loader.h"
#include "framework/objects/service_locator.h"
#include "framework/platform/platform_services.h"
#include "game/analytics/ftue_named_step.h"
#include "game/hub/exploration_controller.h"

namespace Vantor {

Routine InitializeUIManagerBootStep::Run() {
  co_await scenes->LoadAdditively("UI");
  co_await NextFrame();
}

void InitializeShadersBootStep::Describe(TypeBuilder<InitializeShadersBootStep>& type) {
  type.Field("ShadersPerFrame", &InitializeShadersBootStep::ShadersPerFrame_);
}

Routine InitializeShadersBootStep::Run() {
  using namespace FTUE;
  FTUENamedStep::SendEvent(FtueStepNames::ShaderWarmupStart, FtueStepSequenceIds::Loadscreen);
  while (ShadersPerFrame_ > 0 && renderer->WarmUp(ShadersPerFrame_) > 0) co_await NextFrame();
  FTUENamedStep::SendEvent(FtueStepNames::ShaderWarmupFinish, FtueStepSequenceIds::Loadscreen);
  // The first call of KeepNextFrame is slow, and would otherwise come at the end of a run. The kept frame is dropped
  // before the next update: otherwise the loading view would show this step's text below that of the next one.
  co_await NextFrame();
  renderer->KeepNextFrame();
  co_await EndOfFrame();
  renderer->ForgetKeptFrame();
}

void MemoryAuditorBootStep::Describe(TypeBuilder<MemoryAuditorBootStep>& type) {
  type.Field("LowMemoryShare", &MemoryAuditorBootStep::LowMemoryShare_);
}
static Routine WatchMemory(float lowMemoryShare) {
  constexpr float Pause = 10;  // seconds
  const int all = SystemUtilities::GetHardwareMemorySize();
  const auto most = static_cast<float>(all) * lowMemoryShare;
  while (static_cast<float>(SystemUtilities::GetUsedMemorySize()) < most) co_await RealSeconds(Pause);
  LogWarning(Format("[MemoryAuditor] The game takes {0} of {1} MB", SystemUtilities::GetUsedMemorySize(), all));
}
Routine MemoryAuditorBootStep::Run() {
  ApplicationLifetime::Instance()->StartRoutine(WatchMemory(LowMemoryShare_));
  co_return;
}

Routine TolvaneLoadFirstSceneBootStep::Run() {
  Log("[LoadingScreen] LoadAndActivateScene");
  Services().SceneLoader().LoadAndActivateScene(SceneName(), false);
  co_return;
}

Routine TestInTestSceneExplorationSetupBootStep::Run() {
  ExplorationController::StartWithoutHub();
  co_return;
}

}  // namespace Vantor
