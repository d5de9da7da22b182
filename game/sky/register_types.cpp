/*
 * Registers the components and data assets of game/sky with the engine, each under a string equal
 * to its class name.
 */
#include "engine/data/register.h"
#include "game/sky/curve_manager_simple.h"
#include "game/sky/curve_properties_manager.h"
#include "game/sky/curve_properties_table.h"
#include "game/sky/lighting_manager_simple.h"
#include "game/sky/lighting_properties_manager.h"
#include "game/sky/lighting_triggers.h"
#include "game/sky/multi_material_distance_manager.h"
#include "game/sky/rim_light_controller.h"
#include "game/sky/sandstorm.h"
#include "game/sky/theme_lighting_system.h"

// A full specialisation, chosen by the folder's path as template argument. It is an ordinary
// function, not a template, so it may be defined in only one source file.
template <>
void engine::RegisterFolder<"game/sky">() {
  using namespace Vantor::Sky;
  Register<CurveManagerSimple>("CurveManagerSimple");
  Register<CurveModifyOnInstantiate>("CurveModifyOnInstantiate");
  Register<CurvePropertiesManager>("CurvePropertiesManager");
  Register<CurvePropertiesTable>("CurvePropertiesTable");
  Register<LightingManagerSimple>("LightingManagerSimple");
  // This type and the next share lighting_triggers.h. Registration goes by type, not by header, so
  // each has its own line.
  Register<LightingModifyOnInstantiate>("LightingModifyOnInstantiate");
  Register<LightingModifyOnTrigger>("LightingModifyOnTrigger");
  Register<LightingPropertiesManager>("LightingPropertiesManager");
  Register<LightingPropertiesTable>("LightingPropertiesTable");
  Register<MultiMaterialDistanceManager>("MultiMaterialDistanceManager");
  Register<RimLightController>("RimLightController");
  Register<Sandstorm>("Sandstorm");
  // Declared in sandstorm.h beside Sandstorm, whose Percent it drives.
  Register<SandstormController>("SandstormController");
  Register<ThemeLightingSystem>("ThemeLightingSystem");
}
