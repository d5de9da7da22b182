#pragma once
#include "framework/objects/scene_singleton.h"
#include "game/names.h"

namespace Vantor::Coins {

class PetFood;

// The meter on the screen to which pictures of berries fly. A service, only while the pet's meter is shown.
class PetFoodMeter : public SceneSingleton<PetFoodMeter> {
 public:
  virtual void ProcessPetFoodCollected(const PetFood& food) = 0;
};

}  // namespace Vantor::Coins
