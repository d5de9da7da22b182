#include "engine/data/register.h"
#include "game/sky/curve_properties_manager.h"
#include "game/sky/lighting_properties_manager.h"

template <>
void engine::RegisterFolder<"game/sky">() {
  using namespace Vantor::Sky;
  Register<CurvePropertiesManager>("CurvePropertiesManager");
  Register<LightingPropertiesManager>("LightingPropertiesManager");
  Register<LightingPropertiesTable>("LightingPropertiesTable");
}
