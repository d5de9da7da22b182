#pragma once
#include "engine/routines/task.h"
#include "game/names.h"

namespace Vantor {

// Asks the player's age and remembers it on this device. Gives what is known afterwards: who is younger than 16 is
// known as 1 year old.
Task<int> AskAge();
inline constexpr int AgeOfConsent = 16;

}  // namespace Vantor
