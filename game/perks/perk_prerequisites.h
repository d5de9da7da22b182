#pragma once
#include <string_view>

#include "game/names.h"

namespace Vantor::Perks {

// What a perk asks of its player before it comes into the deck. As its item has it, all of it at once:
//   EquippedGearPrerequisite(12, 40)             one of these pieces is worn
//   EquippedPetPrerequisite(7)                   this pet comes along
//   HasAnyPetPrerequisite, …(false)              any pet does, or none
//   RunnerCharacterEqualsPrerequisite(character_veyla)
struct PerkPrerequisites {
  static bool AllChecksPass(std::string_view text);

  // Set by whoever knows what the player has. Until then nothing is worn, and no pet comes along.
  inline static constinit bool (*IsGearEquipped)(int gearID) = [](int) { return false; };
  inline static constinit bool (*HasAnyPet)() = [] { return false; };
};

}  // namespace Vantor::Perks
