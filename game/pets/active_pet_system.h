// Stand-in: no pet runs along yet.
#pragma once
#include "engine/data/event.h"
#include "game/names.h"

namespace Vantor::Pets {

// The pet of a run, and the meter that it fills with berries.
class ActivePetSystem {
 public:
  virtual ~ActivePetSystem() = default;
  virtual float MaxFillValue() const = 0;
  virtual float CurrentFillPercent() const = 0;  // 0 to 1
  virtual void AddAmount(float amount) = 0;  // to its meter
  virtual void AddPetFood(int amount) = 0;  // the same, unless the pet takes none now
  virtual bool IsActivated() const = 0;  // it helps
  virtual bool ActivatePet() = 0;  // false when it can't
  virtual void BanishPet(bool logFailureError) = 0;  // it leaves, and its meter is empty

  Event<float> OnFillPercentChanged;
  Event<> Initialized;
};

}  // namespace Vantor::Pets
