#pragma once
#include <string>
#include <string_view>

namespace Vantor::UI {

// How the player calls his pet: "Tap", "Press shift" or "Press X", by the device that he used last.
std::string WordsForTap();

// What a perk or trait does. {0} in its text stands for the words above.
std::string DescriptionOfPower(std::string_view key);
// The same after the words "Perk card", for a perk that a run only offers among others.
std::string DescriptionOfCard(std::string_view key);

}  // namespace Vantor::UI
