#include "engine/data/register.h"
#include "game/pets/shots/fx_outline.h"
#include "game/pets/shots/pets_shooting.h"

template <>
void engine::RegisterFolder<"game/pets/shots">() {
  using namespace Vantor::Pets;
  Register<Vantor::FX_Outline>("FX_Outline");
  Register<ProjectileTableScriptable>("ProjectileTableScriptable");
  Register<PetProjectilesSettings>("PetProjectilesSettings");
  Register<PetShotBullet>("PetShotBullet");
  Register<PetsShooting>("PetsShooting");
  Register<PickupPayload>("PickupPayload");
}
