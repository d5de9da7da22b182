#pragma once
#include <string>
#include <string_view>

namespace Vantor::UI {

// How the player calls his pet: "Tap", "Press shift" or "Press X", by the device that he used last.
std::string WordsForTap();

// What a perk or trait does. {0} in its text stands for the words above.
std::string DescriptionOfPower(std::string_view key);
// The same for a perk that does not work at once: a run only offers its card.
std::string DescriptionOfCard(std::string_view key);

}  // namespace Vantor::UI
