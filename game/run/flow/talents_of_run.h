#pragma once
#include "game/names.h"

namespace Vantor {

class RunnerPawnExtension;
namespace Pets {
class PetController;
}

// What the player has learned helps the runner, and the pet if there is one, in one run. As it is at this moment: new
// talents are learned in the hub, where the runner stands already.
void ApplyTalents(RunnerPawnExtension& runner, const Pets::PetController* pet);

}  // namespace Vantor
