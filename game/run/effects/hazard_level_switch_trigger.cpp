#include "game/run/effects/hazard_level_switch_trigger.h"

#include "engine/physics/collider.h"
#include "game/runner/hurt/runner_pawn_health.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

EnumNames<HazardLevel> NamesOf(HazardLevel) {
  static constexpr std::pair<std::string_view, HazardLevel> names[] = {
      {"Levelx1", HazardLevel::Levelx1}, {"Levelx2", HazardLevel::Levelx2}, {"Levelx3", HazardLevel::Levelx3}};
  return names;
}

void HazardLevelSwitchTrigger::Describe(TypeBuilder<HazardLevelSwitchTrigger>& type) {
  type.Field("HazardLevel", &HazardLevelSwitchTrigger::HazardLevel_);
}

void HazardLevelSwitchTrigger::OnTriggerEnter(Collider& other) {
  auto* const runner = other.Owner().Find<RunnerPawnExtension>();
  if (runner) runner->PawnHealth().HazardLevel = static_cast<float>(HazardLevel_) + 1;
}

}  // namespace Vantor
