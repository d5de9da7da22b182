// Stand-in: no pet runs along yet.
#pragma once
#include "game/names.h"

namespace Vantor::Pets {

// The pet of a run, and the meter that it fills with berries.
class ActivePetSystem {
 public:
  virtual ~ActivePetSystem() = default;
  virtual float MaxFillValue() const = 0;
  virtual void AddAmount(float amount) = 0;  // to its meter
};

}  // namespace Vantor::Pets
