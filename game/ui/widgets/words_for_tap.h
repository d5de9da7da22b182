#pragma once
#include <string>

namespace Vantor::UI {

// How the player calls his pet: "Tap", "Press shift" or "Press X", by the device that he used last.
std::string WordsForTap();

}  // namespace Vantor::UI
