#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "game/names.h"

namespace Vantor::Perks {

// Conditions for a perk to get into the deck, as text from its item. All of them must hold:
//   EquippedGearPrerequisite(12, 40)             the player wears one of these pieces of gear
//   EquippedPetPrerequisite(7)                   this pet is equipped
//   HasAnyPetPrerequisite, …(false)              any pet is equipped, or none
//   RunnerCharacterEqualsPrerequisite(character_veyla)
struct PerkPrerequisites {
  static bool AllChecksPass(std::string_view text);

  // For conditions of other features: the function gets the whole text and returns false if the perk must stay out.
  using Check = bool (*)(std::string_view text);
  static void RegisterPerkPrerequisiteParser(Check check);  // does nothing if it is registered already
  // The text in the brackets after the first such keyword, in any letter case; nothing if the keyword is missing.
  static std::optional<std::string> ParametersOf(std::string_view keyword, std::string_view text);

  // Replaced by tests. A gearID is the number of the gear's family. During a run, only a pet that takes part counts.
  static bool (*IsGearEquipped)(int gearID);
  static bool (*HasAnyPet)();
};

}  // namespace Vantor::Perks
