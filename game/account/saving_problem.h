#pragma once
#include <string>

namespace Vantor {

// Why nothing can be kept on this device now, in the player's words; empty when it can.
std::string SavingProblem();

}  // namespace Vantor
