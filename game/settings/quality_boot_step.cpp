/*
 * Sets up the quality controller at boot: makes it from a prefab, keeps it across scenes, applies
 * the saved options and then waits for the presets of the device. The saved options go in before
 * the wait, so they do not depend on the fetch. A failed fetch is logged and the step still
 * finishes.
 */
#include "game/settings/quality_boot_step.h"

#include "engine/log/log.h"
#include "engine/rendering/renderer.h"
#include "engine/scenes/scenes.h"
#include "framework/effects/colorblind_post_process.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/save_data.h"
#include "game/settings/graphics_quality_controller.h"
#include "services/live/satori_flag_fetcher.h"

namespace Vantor {

static Task<> ApplyPreset(Ref<GraphicsQualityController> controller) {
  try {
    const auto lines = co_await SatoriFlagFetcher::GetFlag("RavAdod-DeviceQualityPresets", true);
    // The wait can outlast the controller, so it is tested after the flag has arrived.
    if (!controller) co_return;
    controller->ApplyDeviceDefaultQuality(DeviceQualityPresets::Parse(lines.value_or("")), renderer->Device().Name);
  } catch (const Cancelled&) {
    // Caught ahead of the general handler, so a cancelled wait is passed on and not logged as a
    // failed fetch.
    throw;
  } catch (const std::exception& error) {  // without presets the level adapts itself
    LogError(std::string("Failed to fetch 'RavAdod-DeviceQualityPresets' flag: ") + error.what());
  }
}

void InitializeGraphicsQualityBootStep::Describe(TypeBuilder<InitializeGraphicsQualityBootStep>& type) {
  type.Field("ControllerPrefab", &InitializeGraphicsQualityBootStep::ControllerPrefab_);
}

Routine InitializeGraphicsQualityBootStep::Run() {
  SceneObject& object = Instantiate(*ControllerPrefab_);
  scenes->KeepAcrossScenes(object);
  auto& controller = PartOf<GraphicsQualityController>(object);
  const OptionsSaveData& options = Services().Resolve<ISaveDataStorage<SaveSystem::SaveData>>().Data()->OptionsSaveData;
  GraphicsQualityController::SetFrameRate(options.FrameRateSetting);
  ColorblindPostProcess::CorrectFor(static_cast<ColorblindMode>(options.ColorblindMode));
  // A saved -1 is handed on unchanged when the player has chosen no level.
  controller.ForceQualityLevel(options.GraphicsQualitySetting);
  co_await ApplyPreset(&controller);
}

}  // namespace Vantor
