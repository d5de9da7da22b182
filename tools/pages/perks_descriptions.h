#pragma once
#include <string>
#include <vector>

#include "engine/ui/sprite.h"
#include "game/names.h"

namespace Vantor::Tools {

// Names, texts and icons of perks, by the ids of their powers. The names come from the catalogue that players see.
class PerksDescriptions {
 public:
  struct PerkDescription {
    int PerkID = 0;
    std::string Name, Text;
    Ref<Sprite> Icon;
  };
  PerksDescriptions();  // reads the backend's current catalogue

  const PerkDescription* Find(int perkID) const;  // null if no perk has that id
  std::string GetPerkName(int perkID) const;  // the id as text if no perk has it

 private:
  std::vector<PerkDescription> perks_;
};

}  // namespace Vantor::Tools
