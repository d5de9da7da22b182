/*
 * Registers the berry and its manager with the engine under fixed names.
 */
#include "engine/data/register.h"
#include "game/runner/pet_food/pet_food_manager.h"

template <>
void engine::RegisterFolder<"game/runner/pet_food">() {
  using namespace Vantor::Coins;
  Register<PetFood>("PetFood");
  Register<PetFoodManager>("PetFoodManager");
}
