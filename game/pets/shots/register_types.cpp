/*
 * Gives each class of the pet shots the name under which the engine registers it.
 */
#include "engine/data/register.h"
#include "game/pets/shots/fx_outline.h"
#include "game/pets/shots/obstacle_target.h"
#include "game/pets/shots/pets_shooting.h"
#include "game/pets/shots/projectile_turret_trigger.h"

template <>
void engine::RegisterFolder<"game/pets/shots">() {
  using namespace Vantor::Pets;
  Register<Vantor::FX_Outline>("FX_Outline");
  Register<ProjectileTableScriptable>("ProjectileTableScriptable");
  Register<ObstacleTarget>("ObstacleTarget");
  Register<PetProjectilesSettings>("PetProjectilesSettings");
  Register<PetShotBullet>("PetShotBullet");
  Register<PetsShooting>("PetsShooting");
  // DamagePayload in a row points to the base class, so data has to name the concrete class, and
  // this is its name.
  Register<PickupPayload>("PickupPayload");
  Register<ProjectileTurretTrigger>("ProjectileTurretTrigger");
}
