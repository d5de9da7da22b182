// Stand-in: no egg lies on the road yet.
#pragma once
#include "game/pets/pet_egg_drop_tables.h"

namespace Vantor::Pets {

// An egg on the road. What is in it, its table decides.
class PetEggPickup {
 public:
  virtual ~PetEggPickup() = default;
  virtual PetEggDropTableCollection::Table ChosenEggTypeTable() const = 0;  // null when it has none

  inline static constinit PetEggPickup* CurrentCollidingEgg = nullptr;  // that the runner touches now
};

}  // namespace Vantor::Pets
