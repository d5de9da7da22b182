#pragma once
#include <string>

namespace Vantor::UI {

// What calls a pet: "Tap", "Press shift" or "Press X", by the device that the player used last.
std::string WordsForTap();

}  // namespace Vantor::UI
