#pragma once
#include <cstdint>

#include "game/damage/hazard_types.h"
#include "game/names.h"

namespace Vantor {

// Some of the hazards.
class HazardFlags {
 public:
  enum Hazards : std::uint8_t { None = 0, Poison = 1, Fire = 2, Ice = 4, All = 8 };
  friend EnumNames<Hazards> NamesOf(Hazards);

  static Hazards Convert(HazardTypes hazard);  // None for what is no hazard

  void AddHazard(Hazards hazards) { enabled_ |= hazards; }
  void RemoveHazard(Hazards hazards) { enabled_ &= ~hazards; }
  bool ContainsHazards(Hazards hazards) const { return (enabled_ & All) || (enabled_ & hazards) == hazards; }

 private:
  int enabled_ = None;
};

}  // namespace Vantor
