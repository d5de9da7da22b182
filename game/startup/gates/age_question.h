#pragma once
#include "engine/routines/task.h"
#include "game/names.h"

namespace Vantor {

inline constexpr int AgeOfConsent = 16;  // years

// Asks the player's age, and saves and reports it. Returns the saved age, which is 1 for everyone below the age of
// consent.
Task<int> AskAge(bool isAskedAgain);

}  // namespace Vantor
