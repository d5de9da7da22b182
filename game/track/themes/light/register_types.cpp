/*
 * Registers the component, assets and configurations of this folder with the engine, each under a
 * string name. A new type of this folder needs its own line here.
 */
#include "engine/data/register.h"
#include "game/track/themes/light/lighting_systems_manager.h"
#include "game/track/themes/light/nembra_fog_config.h"
#include "game/track/themes/light/theme_compound_lighting_config.h"
#include "game/track/themes/light/theme_lighting_config_group.h"

template <>
void engine::RegisterFolder<"game/track/themes/light">() {
  using namespace Ostrel::Nembra::RunnerMode;
  // The only entry whose string differs from the name of its class.
  Register<AbstractLightingSystemsManager>("LightingSystemsManager");
  Register<LightingSystemsCollectionAsset>("LightingSystemsCollectionAsset");
  Register<NembraFogConfig>("NembraFogConfig");
  Register<ThemeCompoundLightingConfig>("ThemeCompoundLightingConfig");
  Register<ThemeLightingConfigGroup>("ThemeLightingConfigGroup");
  // The two presets live in another namespace, which their registered names leave out.
  Register<Vantor::DayNightLightingPreset>("DayNightLightingPreset");
  Register<Vantor::LightingPreset>("LightingPreset");
}
