#include "engine/data/register.h"
#include "game/runner/pet_food/active_pet_meter.h"
#include "game/runner/pet_food/pet_food_manager.h"

template <>
void engine::RegisterFolder<"game/runner/pet_food">() {
  using namespace Vantor;
  Register<UI::ActivePetMeter>("ActivePetMeter");
  Register<Coins::PetFood>("PetFood");
  Register<Coins::PetFoodManager>("PetFoodManager");
  Register<UI::PetTapToActivateText>("PetTapToActivateText");
}
