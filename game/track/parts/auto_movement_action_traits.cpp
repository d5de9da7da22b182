#include "game/track/parts/auto_movement_action_traits.h"

namespace Ostrel::Nembra::RunnerMode {

EnumNames<AutoMovementActionTraits::AutoMoveAction> NamesOf(AutoMovementActionTraits::AutoMoveAction) {
  using enum AutoMovementActionTraits::AutoMoveAction;
  static constexpr std::pair<std::string_view, AutoMovementActionTraits::AutoMoveAction> names[] = {
      {"Kill", Kill},
      {"Default", Default},
      {"Descend", Descend},
      {"ForceLaneChangeLeft", ForceLaneChangeLeft},
      {"ForceLaneChangeRight", ForceLaneChangeRight},
      {"Ascend", Ascend}};
  return names;
}

void AutoMovementActionTraits::Describe(TypeBuilder<AutoMovementActionTraits>& type) {
  type.Field("MoveAction", &AutoMovementActionTraits::MoveAction)
      .Field("CollisionDamageHandle", &AutoMovementActionTraits::CollisionDamageHandle);
}

}  // namespace Ostrel::Nembra::RunnerMode
