/*
 * Supplies the names of melee attack states for conversion to and from text; the table is static,
 * so its entries outlive the call.
 */
#include "game/track/runner/runner_pawn_status.h"

namespace Ostrel::Nembra::RunnerMode {

EnumNames<MeleeAttackState> NamesOf(MeleeAttackState) {
  static constexpr std::pair<std::string_view, MeleeAttackState> names[] = {
      {"Running", MeleeAttackState::Running},
      {"Sliding", MeleeAttackState::Sliding},
      {"FastFalling", MeleeAttackState::FastFalling},
      {"StandingLaneChange", MeleeAttackState::StandingLaneChange},
      {"None", MeleeAttackState::None}};
  return names;
}

}  // namespace Ostrel::Nembra::RunnerMode
