#pragma once
#include "game/names.h"

namespace Vantor {

class RunnerPawnExtension;
namespace Pets {
class PetController;
}

// Gives the runner and the pet the bonuses of the player's talents for one run. Call it when the run begins, not when
// the runner is made: the player can still learn talents in the hub. `pet` may be null.
void ApplyTalents(RunnerPawnExtension& runner, const Pets::PetController* pet);

}  // namespace Vantor
