#pragma once
#include <string>

namespace Vantor {

// Why nothing can be kept on this device now, in the player's words; empty when it can.
std::string SavingProblem();

// Writes what the disk has refused so far: what the backend has not answered yet, and this device's own record. False
// when it refuses still.
bool KeepWhatWasRefused();

}  // namespace Vantor
