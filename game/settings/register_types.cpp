/*
 * Makes the types of this folder known to the engine by text names equal to their class names, and
 * books one shader call for later.
 */
#include "engine/data/register.h"
#include "game/settings/character_blob_toggle.h"
#include "game/settings/graphics_quality_controller.h"
#include "game/settings/graphics_tier_monitor.h"
#include "game/settings/options_menu.h"
#include "game/settings/quality_boot_step.h"
#include "game/settings/shader_quality_controller.h"

template <>
void engine::RegisterFolder<"game/settings">() {
  using namespace Vantor;
  Register<CharacterBlobToggle>("CharacterBlobToggle");
  Register<DeviceTierConfigData>("DeviceTierConfigData");
  Register<GraphicsTierMonitor>("GraphicsTierMonitor");
  Register<GraphicsQualityController>("GraphicsQualityController");
  Register<InitializeGraphicsQualityBootStep>("InitializeGraphicsQualityBootStep");
  Register<OptionsMenu>("OptionsMenu");
  Register<ShaderQualityController>("ShaderQualityController");
  // Only the function's address is handed over, so it runs at the given moment and not during
  // registration.
  AtStart(Moment::AfterFirstScene, &ShaderRuntimeUtils::Initialize);
}
