/*
 * Names the actions of a moving surface and resolves the undecided one. Default stands for a
 * random lane change in the randomized traits, while elsewhere it counts as Kill.
 */
#include "game/track/parts/auto_movement_action_traits.h"

#include "framework/random/random_utilities.h"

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

std::string AutoMovementActionTraits::GetMoveActionString() const {
  // The text shows both, since AutoMovementActionHandler gives Default no move, just like Kill.
  return MoveAction == AutoMoveAction::Default ? "Default - Kill" : std::string(NameOfEnum(MoveAction));
}

AutoMovementActionTraits RandomizedAutoMovementActionTraits::GetRandomizedAutoMovementActionTraits() const {
  // An action that was chosen explicitly is kept.
  if (MoveAction != AutoMoveAction::Default) return *this;
  // The draw changes a copy, so these traits stay at Default and the next call draws again.
  AutoMovementActionTraits drawn = *this;
  // A draw of 1 means right, and anything else means left.
  const bool right = RandomUtilities::sharedRandomNumberGenerator->ValueFrom0To(2) == 1;
  drawn.MoveAction = right ? AutoMoveAction::ForceLaneChangeRight : AutoMoveAction::ForceLaneChangeLeft;
  return drawn;
}

}  // namespace Ostrel::Nembra::RunnerMode
