#pragma once
#include "engine/routines/task.h"
#include "game/names.h"

namespace Vantor {

inline constexpr int AgeOfConsent = 16;  // years

// Asks the player's age, and tells everybody who must know it. Gives what is known afterwards: who is younger than the
// age of consent is known as 1 year old.
Task<int> AskAge(bool isAskedAgain);

}  // namespace Vantor
