#pragma once
#include <string>

namespace Vantor {

// A message for the player if the disk is full or refuses to write; otherwise empty.
std::string SavingProblem();

// Saves again what the disk has refused: unanswered requests and this device's save file. False if it still refuses.
bool RetrySaving();

}  // namespace Vantor
