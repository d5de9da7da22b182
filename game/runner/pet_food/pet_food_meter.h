#pragma once
#include "framework/objects/scene_singleton.h"
#include "game/names.h"

namespace Vantor::Coins {

class PetFood;

// Where berries fly that a runner has taken. There is none while nothing shows the meter of its pet.
class PetFoodMeter : public SceneSingleton<PetFoodMeter> {
 public:
  virtual void ProcessPetFoodCollected(const PetFood& food) = 0;
};

}  // namespace Vantor::Coins
