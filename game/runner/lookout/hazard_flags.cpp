/*
 * Translates hazards and damage sources into flags by comparing names, with None as the answer for
 * whatever doesn't match.
 */
#include "game/runner/lookout/hazard_flags.h"

namespace Vantor {

EnumNames<HazardFlags::Hazards> NamesOf(HazardFlags::Hazards) {
  static constexpr std::pair<std::string_view, HazardFlags::Hazards> names[] = {{"None", HazardFlags::None},
                                                                                {"Poison", HazardFlags::Poison},
                                                                                {"Fire", HazardFlags::Fire},
                                                                                {"Ice", HazardFlags::Ice},
                                                                                {"All", HazardFlags::All}};
  return names;
}

// Goes by name, so a HazardTypes value needs a namesake in the table above, or it becomes None.
HazardFlags::Hazards HazardFlags::Convert(HazardTypes hazard) { return ConvertStringToHazard(NameOfEnum(hazard)); }

HazardFlags::Hazards HazardFlags::ConvertStringToHazard(std::string_view damageSource) {
  const std::optional<Hazards> hazard = EnumFrom<Hazards>(damageSource);
  // "Fire" gives Fire, while "All" gives None, so one source can't count as every hazard at once.
  return hazard && *hazard != All ? *hazard : None;
}

}  // namespace Vantor
