/*
 * Registers the components and data assets for pets under their class names, and keeps the egg
 * drop tables while the game runs.
 */
#include "engine/data/register.h"
#include "game/pets/active_pet_system.h"
#include "game/pets/anim_events_pets_sfx.h"
#include "game/pets/pet_anim_controller.h"
#include "game/pets/pet_controller.h"
#include "game/pets/pet_egg_drop_tables.h"
#include "game/pets/pet_egg_pickup.h"
#include "game/pets/pets_in_run_settings.h"
#include "game/pets/pets_system_settings.h"

template <>
void engine::RegisterFolder<"game/pets">() {
  using namespace Vantor::Pets;
  KeepWhileRunning<petEggDropTables>();
  Register<ActivePetSystem>("ActivePetSystem");
  Register<AnimEventsPetsSfx>("AnimEventsPetsSfx");
  Register<PetAnimationBridge>("PetAnimationBridge");
  Register<PetAnimController>("PetAnimController");
  Register<PetController>("PetController");
  Register<PetEggPickup>("PetEggPickup");
  Register<PetsInRunSettings>("PetsInRunSettings");
  Register<PetsSystemSettings>("PetsSystemSettings");
  // Only the shipped tables are registered. NakamaPowerDropTableCollection is no data asset and
  // gets its content through Populate.
  Register<PowerDropTableCollection>("PowerDropTableCollection");
}
