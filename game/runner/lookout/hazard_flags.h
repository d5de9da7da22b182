#pragma once
#include <cstdint>
#include <string_view>

#include "game/damage/hazard_types.h"
#include "game/names.h"

namespace Vantor {

// A set of hazards.
class HazardFlags {
 public:
  enum Hazards : std::uint8_t { None = 0, Poison = 1, Fire = 2, Ice = 4, All = 8 };
  friend EnumNames<Hazards> NamesOf(Hazards);

  static Hazards Convert(HazardTypes hazard);  // None for Hearts
  static Hazards ConvertStringToHazard(std::string_view damageSource);  // "Poison", "Fire" and "Ice"; else None

  void AddHazard(Hazards hazards) { enabled_ |= hazards; }
  void RemoveHazard(Hazards hazards) { enabled_ &= ~hazards; }
  bool ContainsHazards(Hazards hazards) const { return (enabled_ & All) || (enabled_ & hazards) == hazards; }
  bool MatchesHazard(HazardTypes hazard) const { return (enabled_ & Convert(hazard)) == Convert(hazard); }

  // The same for the DamageSource of a Damage.
  void AddHazard(std::string_view damageSource) { AddHazard(ConvertStringToHazard(damageSource)); }
  void RemoveHazard(std::string_view damageSource) { RemoveHazard(ConvertStringToHazard(damageSource)); }
  bool ContainsHazards(std::string_view damageSource) const {
    return ContainsHazards(ConvertStringToHazard(damageSource));
  }

 private:
  int enabled_ = None;
};

}  // namespace Vantor
