/*
 * Registers the gift component and the settings of its looks under their class names.
 */
#include "engine/data/register.h"
#include "game/track/gifts/power_pickup_spawner.h"

template <>
void engine::RegisterFolder<"game/track/gifts">() {
  using namespace Ostrel::Nembra::RunnerMode;
  Register<PowerPickup>("PowerPickup");
  Register<PowerPickupSpawnerSettings>("PowerPickupSpawnerSettings");
}
