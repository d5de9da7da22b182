/*
 * Makes the pet meter and its text component known to the engine by name.
 */
#include "engine/data/register.h"
#include "game/pets/meter/active_pet_meter.h"

template <>
void engine::RegisterFolder<"game/pets/meter">() {
  using namespace Vantor::UI;
  Register<ActivePetMeter>("ActivePetMeter");
  Register<PetTapToActivateText>("PetTapToActivateText");
}
