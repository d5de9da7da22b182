/*
 * Registers the three pet effects under their class names, using the registration for power
 * effects instead of the general one.
 */
#include "game/pets/powers/pet_effects.h"
#include "game/powers/rows/power_effect_parsing.h"

template <>
void engine::RegisterFolder<"game/pets/powers">() {
  using Vantor::Powers::RegisterEffect;
  RegisterEffect<Vantor::Pets::InstantPetChargeEffect>("InstantPetChargeEffect");
  RegisterEffect<Vantor::Pets::ActivateTurtlePetEffect>("ActivateTurtlePetEffect");
  RegisterEffect<Vantor::Pets::PetEggEffect>("PetEggEffect");
}
