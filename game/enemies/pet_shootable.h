#pragma once
#include "game/damage/damage.h"
#include "game/names.h"

namespace Vantor::Enemies {

// Anything that a pet can shoot.
class IPetShootable {
 public:
  virtual ~IPetShootable() = default;
  virtual void TakeDamage(Damage damage, bool isProjectile) = 0;
};

}  // namespace Vantor::Enemies
