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

HazardFlags::Hazards HazardFlags::Convert(HazardTypes hazard) {
  switch (hazard) {
    case HazardTypes::Poison: return Poison;
    case HazardTypes::Fire: return Fire;
    case HazardTypes::Ice: return Ice;
    case HazardTypes::Hearts: break;
  }
  return None;
}

HazardFlags::Hazards HazardFlags::ConvertStringToHazard(std::string_view damageSource) {
  const std::optional<Hazards> hazard = EnumFrom<Hazards>(damageSource);
  return hazard && *hazard != All ? *hazard : None;
}

}  // namespace Vantor
