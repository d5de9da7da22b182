/*
 * Registers three types of this folder with the engine, each under its class name without the
 * namespace.
 */
#include "engine/data/register.h"
#include "game/gear/card.h"
#include "game/gear/gear_families.h"
#include "game/gear/gear_settings.h"

template <>
void engine::RegisterFolder<"game/gear">() {
  using namespace Vantor::GearSystem;
  Register<Vantor::UI::Card>("Card");
  Register<GearSettings>("GearSettings");
  Register<GearFamilies>("GearFamilies");
}
