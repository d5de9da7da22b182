#pragma once
#include <string>
#include <vector>

#include "engine/ui/sprite.h"
#include "game/names.h"

namespace Vantor::Tools {

// What perks are called, what they do and how they look, by the ids of their powers: runs and developers know them by
// these, players by what the catalogue says.
class PerksDescriptions {
 public:
  struct PerkDescription {
    int PerkID = 0;
    std::string Name, Text;
    Ref<Sprite> Icon;
  };
  PerksDescriptions();  // as the backend's catalogue has them now

  const PerkDescription* Find(int perkID) const;  // null for what is no perk
  std::string GetPerkName(int perkID) const;  // of what is no perk its number

 private:
  std::vector<PerkDescription> perks_;
};

}  // namespace Vantor::Tools
