#pragma once
#include "game/damage/damage.h"

namespace Ostrel::Nembra::RunnerMode {

// A component of the runner that knows the damage he does to what he slides into.
class IDealsSlidingDamage {
 public:
  virtual ~IDealsSlidingDamage() = default;
  virtual Damage GetSlidingAttackDamage() const = 0;
};

}  // namespace Ostrel::Nembra::RunnerMode
