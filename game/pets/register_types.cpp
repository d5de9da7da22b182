#include "engine/data/register.h"
#include "game/pets/pet_egg_drop_tables.h"
#include "game/pets/pets_system_settings.h"

template <>
void engine::RegisterFolder<"game/pets">() {
  using namespace Vantor::Pets;
  KeepWhileRunning<petEggDropTables>();
  Register<PetsSystemSettings>("PetsSystemSettings");
  Register<PowerDropTableCollection>("PowerDropTableCollection");
}
